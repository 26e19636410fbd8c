/*
 * Checks the sounds that ship with the game against their own recipes. Short effects are rendered
 * and measured for length, loudness and faults, while music is only compared by its computed
 * length. Messages are gathered as strings, empty for a good sound, so a failure names the sounds
 * concerned.
 */
using Engine.Sound.Measuring;
using Engine.Sound.Recipes;
using Engine.Sound.Synthesis;

namespace Engine.Tests.Sound;

public class AuthoredSoundTests
{
    /// <summary>Long ones take seconds to render: tools/Sounds measures all.</summary>
    [Fact]
    public void Every_short_sound_is_as_loud_as_its_recipe_says_and_neither_clicks_nor_hurts()
    {
        var synthesiser = new Synthesiser(new SoundBook(Path.Combine(GameFiles.Content, "sounds")));
        // Rendering runs on several threads with one shared synthesiser, so Render must bear
        // parallel calls. The query is lazy: work begins when the assertion reads it.
        var faults = synthesiser.Takes.Where(take => take is { Number: 0, Longest: < 9 }).AsParallel().Select(take =>
        {
            using var sound = synthesiser.Render(take);
            string fault = new SoundReport(sound, take.Loops).Faults(take.Loudness);
            // A sound that is too long is reported for that alone; its other faults show once the
            // length is right.
            return sound.Seconds > take.Longest + 0.001
                ? $"{take.Name}: {sound.Seconds:0.00} s instead of {take.Longest:0.00}"
                : fault.Length > 0 ? $"{take.Name}: {fault}" : "";
        });
        Assert.Empty(faults.Where(fault => fault.Length > 0));
    }

    [Fact]
    public void Music_lasts_as_long_as_its_bars_tell() =>
        Assert.All(new SoundBook(Path.Combine(GameFiles.Content, "sounds")).Pieces.Values, piece => Assert.Equal(piece.Score.Length, piece.Length));
}
