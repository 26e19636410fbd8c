/*
 * Plays the yard scene through text commands and checks the picture itself: Odell's violet hat
 * must be seen where the game places him, both before and after clicks send him elsewhere.
 */
using SkiaSharp;

namespace Window.Tests;

public class YardTests
{
    [Fact]
    public void The_picture_shows_a_hero_where_the_player_sent_them()
    {
        using var game = new PlayedProgram("--scene", "yard");
        game.Do("wait 2");
        Assert.True(ShowsHat(game, "odell"), "Odell's hat is not in the picture");

        game.Do("click odell");
        var before = game.Where("odell", 0);
        game.Do("click 640 300");
        game.Do("wait 3");
        var after = game.Where("odell", 0);

        // Distances across and down are added, in pixels: from (300, 200) to (320, 225) makes 45,
        // which passes.
        Assert.True(Math.Abs(before.X - after.X) + Math.Abs(before.Y - after.Y) > 40, $"Odell stayed at {before}");
        Assert.True(ShowsHat(game, "odell"), $"Odell went to {after}, but the picture does not show it");
    }

    /// <summary>Nothing else up there is as violet as Odell's hat.</summary>
    private static bool ShowsHat(PlayedProgram game, string hero)
    {
        const int Reach = 18;
        using var picture = game.Picture();
        var (x, y) = game.Where(hero, 1.75f);
        int violet = 0;
        for (int i = -Reach; i < Reach; i++)
            for (int j = -Reach; j < Reach; j++)
                if (IsViolet(picture.GetPixel(x + i, y + j))) violet++;
        // The square holds 36 × 36 = 1296 pixels, and more than 324 of them, a quarter, must be
        // violet.
        return violet > Reach * Reach;
    }

    private static bool IsViolet(SKColor colour) => colour.Blue > 110 && colour.Blue > colour.Red + 20 && colour.Red > colour.Green + 30;
}
