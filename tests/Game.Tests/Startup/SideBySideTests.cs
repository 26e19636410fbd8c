/*
 * Checks that games in one process don't disturb each other. One test looks through the assemblies
 * for static fields that can change and compares them with a fixed list; the others run games at
 * once through WindowlessGame.SideBySide and compare how fights end and which atlas pages are
 * drawn on.
 */
using System.Reflection;
using Engine.Loop;
using Engine.Rendering;
using Engine.Ui;
using Fights;
using Fights.Players;
using Talvik.Files;
using Talvik.Host;

namespace Game.Tests.Startup;

/// <summary>Several games run in one process, each on a thread of its own, as the tests themselves do.</summary>
public class SideBySideTests
{
    /// <summary>Each is right to be shared: it says which game a thread serves, tells things apart, or is asked before there is a game.</summary>
    private static readonly string[] Shared =
    [
        "GameLoop._here", "Log.WrittenAnywhere", "PaintBox.<ForContent>k__BackingField", "SceneObject._lastId",
        "Ulid._lastUsedTimestamp", "Ulid._lastUsedRandomness",
    ];

    [Fact]
    public void Nothing_of_a_game_is_in_a_static_field()
    {
        // Readonly fields and constants are left out, though what a readonly field refers to may
        // still change. A static property shows up by the field behind it, as ForContent does in
        // the list.
        var fields = from assembly in (Assembly[])[typeof(GameLoop).Assembly, typeof(LocalFileHandler).Assembly]
                     from type in assembly.GetTypes()
                     where !type.Name.StartsWith('<')
                     from field in type.GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
                     where !field.IsInitOnly && !field.IsLiteral
                     select $"{type.Name}.{field.Name}";
        // Both sides are sorted, so the order of reflection doesn't matter. A new field fails, and
        // so does a listed one that is gone.
        Assert.Equal(Shared.Order(), fields.Order());
    }

    [Fact]
    public void Games_go_the_same_way_alone_and_beside_others()
    {
        string alone = PlayFight(seed: 1);
        // Games 0, 2 and 4 play seed 1 and games 1, 3 and 5 play seed 2, so neighbours differ and
        // a mix-up would show.
        string[] together = WindowlessGame.SideBySide(games: 6, atOnce: 6, static i => PlayFight(seed: 1 + i % 2));

        Assert.Equal([alone, alone, alone], together.Where(static (_, i) => i % 2 == 0));
        Assert.Single(together.Where(static (_, i) => i % 2 == 1).Distinct());
        // Without a difference between the seeds, equal results would prove nothing.
        Assert.NotEqual(alone, together[1]);
    }

    [Fact]
    public void Games_are_drawn_side_by_side_each_on_pages_of_its_own()
    {
        var pages = WindowlessGame.SideBySide(games: 3, atOnce: 3, static _ =>
        {
            using var play = Play.Boot();
            var picture = new DrawList();
            // Nine heights from 600 to 1000, each with a width of 16:9, so 900 gives 1600.
            for (float height = 600; height <= 1000; height += 50) // each size needs all letters and signs anew
            {
                GameScreen.Size = new Vector2(height * 16 / 9, height);
                play.Frame();
                play.Host.Draw(picture);
            }
            // Copied into an array because the pages are compared after the game has been
            // disposed.
            return play.Loop.PaintBox!.Atlas.Pages.ToArray();
        });

        Assert.All(pages, Assert.NotEmpty);
        // A page that turned up in two games would be in this joined list twice.
        Assert.Distinct(pages.SelectMany(static own => own));
    }

    /// <summary>
    /// Sums up a fight by its length and the health left, so two runs count as the same if both
    /// agree. The lineup is fixed and only the seed varies.
    /// </summary>
    private static string PlayFight(int seed)
    {
        using var game = new FightGame(Play.Content);
        var fight = new Fight(game, new Lineup(["bruna", "pim", "odell"], ["sir-rattle", "dust-bunny"], ["candlewick"], Power: 200), seed);
        fight.Play(new AutoPlay(game), longest: 120);
        return $"{fight.Seconds} s, {fight.Health} left";
    }
}
