using Engine.Sound.Synthesis;

namespace Sounds;

/// <summary>Looks for all that the game has mixed in what a sound card has played. Both files have two channels.</summary>
internal sealed class CardSheet(string mixed, string played)
{
    private const int Channels = 2;

    /// <summary>In samples of both channels: 10 ms, and how far sound may be delayed at a break.</summary>
    private const int Block = Waveform.Rate / 100 * Channels, Farthest = 20 * Waveform.Rate * Channels;

    /// <summary>The loudest sample of a block that is quiet everywhere sounds like many others.</summary>
    private const int Distinct = 500;

    /// <summary>Rounding on the way.</summary>
    private const int Tolerance = 2;

    private readonly short[] _mixed = WavReader.Read(mixed), _played = WavReader.Read(played);

    /// <summary>The seconds of the game's recording at which something is missing, comes twice, or has a pause before it.</summary>
    public IEnumerable<string> Breaks()
    {
        int? delay = null;
        bool isWhole = true;
        for (int at = 0; at + Block <= _mixed.Length; at += Block)
        {
            if ((delay is { } known && Holds(at, at + known)) || !IsDistinct(at)) continue;
            int? found = Find(at, from: at + (delay ?? 0));
            if (isWhole && (delay != null || found == null)) yield return $"{(double)at / Channels / Waveform.Rate:0.0} s";
            isWhole = found != null;
            delay = found ?? delay;
        }
    }

    private bool IsDistinct(int at)
    {
        foreach (short sample in _mixed.AsSpan(at, Block))
            if (Math.Abs((int)sample) > Distinct) return true;
        return false;
    }

    /// <summary>Searches outwards from where the block was expected.</summary>
    private int? Find(int at, int from)
    {
        for (int away = 0; away < Farthest; away += Channels)
        {
            if (Holds(at, from + away)) return from + away - at;
            if (Holds(at, from - away)) return from - away - at;
        }
        return null;
    }

    private bool Holds(int at, int place)
    {
        if (place < 0 || place + Block > _played.Length) return false;
        for (int i = 0; i < Block; i++)
            if (Math.Abs(_mixed[at + i] - _played[place + i]) > Tolerance) return false;
        return true;
    }
}
