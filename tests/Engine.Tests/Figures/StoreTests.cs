/*
 * Builds a room through FigureStore and looks at the files the store keeps in its folder. Build
 * makes a new store for each call, so between two calls only the folder carries anything over. The
 * tests build once, then damage, rename or outdate the kept file, or block its folder, and build
 * again. The folder is temporary and goes when the test ends.
 */
using Engine.Figures;
using Engine.Figures.Recipes;
using Engine.Figures.Store;

namespace Engine.Tests.Figures;

public sealed class StoreTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so no test finds the files of
    /// another.
    /// </summary>
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private PackedFigure Build(string text) => Build(text, _folder);

    private static PackedFigure Build(string text, string folder) =>
        new FigureStore(RecipeBook.FromText(text), FigureProfile.Plain, folder).Room("room.it", Vector3.UnitY).Wait();

    /// <summary>
    /// The lamp sits in a recipe of its own, so that a change there leaves the text of [room.it] as
    /// it was. The door entry is a quick sign that a figure came out whole.
    /// </summary>
    private const string Text = """
        [room.it]
        info door=left
        bone leaf at=1,0,0
        ball leaf r=.5
        use part.lamp
        [part.lamp]
        light at=0,2,0 c=#ff0000 r=4 fl=.1
        glow leaf at=0,1,0 tex=flame
        """;

    [Fact]
    public void A_kept_figure_is_the_one_that_was_built()
    {
        var built = Build(Text);
        string file = Assert.Single(Directory.GetFiles(_folder));
        var written = File.GetLastWriteTimeUtc(file);
        var kept = Build(Text);

        // An untouched write time shows that the second store did not write the file again.
        Assert.Equal(written, File.GetLastWriteTimeUtc(file));
        Assert.Equal((built.Name, built.IsRoom, built.Low, built.High), (kept.Name, kept.IsRoom, kept.Low, kept.High));
        Assert.Equal(built.Bones, kept.Bones);
        Assert.Equal(built.Lamps, kept.Lamps);
        Assert.Equal(built.Glows, kept.Glows);
        Assert.Equal(built.Info, kept.Info);
        Assert.Equal(built.Pieces.Single().Vertices, kept.Pieces.Single().Vertices);
        Assert.Equal(built.Pieces.Single().Corners, kept.Pieces.Single().Corners);
        Assert.Equal(built.Pieces.Single().Outline, kept.Pieces.Single().Outline);
    }

    [Fact]
    public void A_closed_store_leaves_its_folder_in_peace()
    {
        string folder = Path.Combine(_folder, "figures");
        var store = new FigureStore(RecipeBook.FromText(Text), FigureProfile.Plain, folder);
        var asked = store.Room("room.it", Vector3.UnitY);
        // Later states count as more than Running, so a build that has already ended passes here
        // too.
        SpinWait.SpinUntil(() => asked.Ready.Status >= TaskStatus.Running, TimeSpan.FromSeconds(5)); // a worker is at it
        store.Dispose();
        // The build may have made the folder before the store closed. It is taken away here, so
        // that finding it at the end means something was written after closing.
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        Assert.True(SpinWait.SpinUntil(() => asked.Ready.IsCompleted, TimeSpan.FromSeconds(30)));
        Assert.False(Directory.Exists(folder));
    }

    [Fact]
    public void A_damaged_file_is_built_anew()
    {
        Build(Text);
        string file = Assert.Single(Directory.GetFiles(_folder));
        byte[] good = File.ReadAllBytes(file);
        // A copy, since the good bytes are compared again in every round.
        byte[] flipped = [.. good];
        // One bit changes and the length stays, so only a look at the content can tell. The other
        // two cases are a file cut short by 20 bytes and an empty one.
        flipped[^9] ^= 1;
        foreach (byte[] damaged in new[] { flipped, good[..^20], [] })
        {
            File.WriteAllBytes(file, damaged);
            Assert.Equal("left", Build(Text).Info["door"]);
            // The rebuilt file equals the first byte for byte, so the same recipe has to be
            // written the same way each time.
            Assert.Equal(good, File.ReadAllBytes(file));
        }
    }

    [Fact]
    public void A_disk_on_which_nothing_can_be_kept_holds_nobody_up()
    {
        // A file under the name of the folder keeps the folder from being made.
        string inTheWay = Path.Combine(_folder, "figures");
        File.WriteAllText(inTheWay, "");
        Assert.Equal("left", Build(Text, inTheWay).Info["door"]);
    }

    [Fact]
    public void What_a_game_that_was_killed_has_half_written_does_not_stay_for_ever()
    {
        Build(Text);
        string file = Assert.Single(Directory.GetFiles(_folder)), half = $"{file}.{Guid.NewGuid():N}.new";
        // Moving the finished file leaves only the half-written name, so the next build has to
        // write its own file and clear the other away.
        File.Move(file, half);
        // Only a leftover that is a day old is covered here, not one that was written just now.
        File.SetLastWriteTimeUtc(half, DateTime.UtcNow.AddDays(-1));
        Build(Text);
        Assert.Equal([file], Directory.GetFiles(_folder));
    }

    [Fact]
    public void A_change_in_a_used_recipe_reaches_the_kept_figure()
    {
        Build(Text);
        Assert.Equal(5, Assert.Single(Build(Text.Replace("r=4", "r=5")).Lamps).Radius);
        // The file for the old radius must give way to the new one, or each edit of a recipe would
        // leave one behind.
        Assert.Single(Directory.GetFiles(_folder));
    }
}
