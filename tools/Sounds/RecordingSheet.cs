using Engine.Sound.Measuring;
using Engine.Sound.Synthesis;

namespace Sounds;

/// <summary>Prints how loud a recording of the game is, as a whole and in each second.</summary>
internal static class RecordingSheet
{
    private const int HeaderSize = 44;

    public static void Print(string file)
    {
        var sound = Read(File.ReadAllBytes(file));
        var whole = new SoundReport(sound, loops: false);
        Console.WriteLine($"{whole.Seconds:0} s, {whole.Loudness:0.0} LUFS, peak {whole.Peak:0.0} dB, {whole.Harsh:0%} of the power in 2.5-5 kHz");
        for (int second = 0; second < (int)whole.Seconds; second++)
        {
            double loudness = Loudness.Of(Second(sound, second));
            Console.WriteLine($"{second,4} {loudness,6:0.0}  {new string('#', Math.Max(0, (int)loudness + 40))}");
        }
    }

    /// <summary>As the game writes it: two channels, 16 bits a sample.</summary>
    private static Waveform Read(byte[] file)
    {
        var sound = new Waveform((file.Length - HeaderSize) / 4);
        for (int i = 0; i < sound.Length; i++)
        {
            sound.Left[i] = BitConverter.ToInt16(file, HeaderSize + i * 4) / 32768f;
            sound.Right[i] = BitConverter.ToInt16(file, HeaderSize + i * 4 + 2) / 32768f;
        }
        return sound;
    }

    private static Waveform Second(Waveform sound, int second)
    {
        var part = new Waveform(Waveform.Rate);
        sound.Left.AsSpan(second * Waveform.Rate, Waveform.Rate).CopyTo(part.Left);
        sound.Right.AsSpan(second * Waveform.Rate, Waveform.Rate).CopyTo(part.Right);
        return part;
    }
}
