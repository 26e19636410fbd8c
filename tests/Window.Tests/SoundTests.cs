/*
 * Checks that the sound card receives the very samples the game mixes, also after the sound server
 * was killed and started anew. IsHeard records the same stretch at both ends, in the game to a
 * file and at the card through Listen. Loudest then cuts a piece from the file, and Holds searches
 * for it in what the card gave.
 */
using System.Runtime.InteropServices;

namespace Window.Tests;

public sealed class SoundTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("talvik-sound-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [SilentCardFact]
    public void The_card_gets_what_the_game_mixes_also_after_the_sound_server_has_died()
    {
        using var card = new SilentCard(_folder);
        card.TurnOn();
        using var game = new PlayedProgram(card, "--scene", "room");
        Assert.True(IsHeard(game, card));
        card.Kill();
        game.Do("wait 2"); // it goes on meanwhile
        card.TurnOn();
        Assert.True(IsHeard(game, card));
    }

    /// <summary>Tries for a while: the first music is still being made, and a new server is not found at once.</summary>
    private bool IsHeard(PlayedProgram game, SilentCard card)
    {
        string file = Path.Combine(_folder, "mixed.wav");
        for (int i = 0; i < 20; i++)
        {
            float[] heard = card.Listen(() =>
            {
                game.Do($"record {file}");
                game.Do("wait 2");
                game.Do("record");
                game.Do("wait 0.5"); // the end of it is still on its way
            });
            if (Holds(heard, Loudest(file))) return true;
        }
        return false;
    }

    /// <summary>The 10 ms with the highest peak.</summary>
    private static ReadOnlySpan<short> Loudest(string file)
    {
        // 960 samples are 480 for each ear, 10 ms at 48000 a second. A peak below Least yields an
        // empty piece, so silence proves nothing.
        const int Header = 44, Size = 960, Least = 500;
        var samples = MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(file).AsSpan(Header));
        int peak = 0;
        for (int i = 0; i < samples.Length; i++)
            if (Math.Abs((int)samples[i]) > Math.Abs((int)samples[peak])) peak = i;
        // Rounds down to a left sample, 7 to 6 for example, and moves back near the end so that
        // the piece fits.
        return samples.Length < Size || Math.Abs((int)samples[peak]) < Least ? []
            : samples.Slice(Math.Min(peak / 2 * 2, samples.Length - Size), Size);
    }

    private static bool Holds(float[] heard, ReadOnlySpan<short> part)
    {
        // Steps by two to keep left on left; an empty piece is never found.
        for (int start = 0; part.Length > 0 && start + part.Length <= heard.Length; start += 2)
        {
            int same = 0;
            while (same < part.Length && Math.Abs(heard[start + same] * short.MaxValue - part[same]) < 2) same++;
            if (same == part.Length) return true;
        }
        return false;
    }
}
