/*
 * Plays the built game and checks that a hero is drawn where the game's own answer puts him, by
 * looking for the colour of his hat in the picture.
 */
using SkiaSharp;

namespace Window.Tests;

public class HeroPictureTests
{
    [Fact]
    public void The_picture_shows_a_hero_where_the_game_says_that_they_stand()
    {
        using var game = new PlayedProgram("--scene", "room");
        game.Do("wait 2");
        var seen = new List<(int X, int Y)>();
        // Looks up to 40 times, half a second of waiting apart, until the hat was seen at three
        // different places.
        for (int look = 0; look < 40 && seen.Distinct().Count() < 3; look++) // his figure is still being built at first
        {
            game.Do("wait 0.5");
            if (ShowsHat(game, "hero.odell")) seen.Add(game.Where("hero.odell", 0));
        }
        Assert.Equal(3, seen.Distinct().Count());
    }

    /// <summary>Nothing else up there is as violet as Odell's hat.</summary>
    private static bool ShowsHat(PlayedProgram game, string hero)
    {
        const int Reach = 18;
        using var picture = game.Picture();
        var (x, y) = game.Where(hero, 1.3f);
        int violet = 0;
        for (int i = -Reach; i < Reach; i++)
            for (int j = -Reach; j < Reach; j++)
                if (IsViolet(picture.GetPixel(x + i, y + j))) violet++;
        // The square has 36 x 36 = 1296 pixels; more than 324, a quarter, must be violet.
        return violet > Reach * Reach;
    }

    private static bool IsViolet(SKColor colour) => colour.Blue > 110 && colour.Blue > colour.Red + 20 && colour.Red > colour.Green + 30;
}
