/*
 * Streams samples to disk behind a header that is written twice. The constructor writes it with a
 * size of zero to reserve its place, the Write methods append data, and Dispose goes back to fill
 * in the sizes, which are known only then.
 */
using System.Runtime.InteropServices;
using Engine.Sound.Synthesis;

namespace Engine.Sound.Measuring;

/// <summary>Writes sound into a WAV file, 16 bits a sample. The file is complete when the writer is disposed.</summary>
public sealed class WavWriter : IDisposable
{
    private const int HeaderSize = 44;

    private readonly BinaryWriter _file;
    private readonly int _channels;
    /// <summary>
    /// Kept between calls and only ever enlarged, so it may be longer than what is written.
    /// </summary>
    private short[] _samples = [];

    public WavWriter(string path, int channels = 2)
    {
        _file = new BinaryWriter(File.Create(path));
        _channels = channels;
        WriteHeader();
    }

    /// <summary>Adds samples from -1 to 1, the channels in turn.</summary>
    public void Write(ReadOnlySpan<float> samples)
    {
        if (_samples.Length < samples.Length) _samples = new short[samples.Length];
        for (int i = 0; i < samples.Length; i++) _samples[i] = Samples.Pack(samples[i]);
        Write(_samples.AsSpan(0, samples.Length));
    }

    public void Write(ReadOnlySpan<short> samples) => _file.Write(MemoryMarshal.AsBytes(samples));

    public void Dispose()
    {
        _file.Seek(0, SeekOrigin.Begin);
        WriteHeader();
        _file.Dispose();
    }

    private void WriteHeader()
    {
        // Zero for the still empty file, where the difference would be negative.
        int size = (int)Math.Max(0, _file.BaseStream.Length - HeaderSize);
        _file.Write("RIFF"u8);
        // Leaves out the first 8 bytes: 1920 bytes of data give 1956 here.
        _file.Write(HeaderSize - 8 + size);
        _file.Write("WAVEfmt "u8);
        _file.Write(16);
        // The casts set the field widths; an int would push all that follows out of place.
        _file.Write((short)1);
        _file.Write((short)_channels);
        _file.Write(Waveform.Rate);
        _file.Write(Waveform.Rate * _channels * sizeof(short));
        _file.Write((short)(_channels * sizeof(short)));
        _file.Write((short)16);
        _file.Write("data"u8);
        _file.Write(size);
    }
}
