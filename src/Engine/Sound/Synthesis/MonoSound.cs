using System.Runtime.InteropServices;

namespace Engine.Sound.Synthesis;

/// <summary>
/// A note until it is mixed in, or one side of a sound in the making. Those of one piece of music take a gigabyte one after the other,
/// faster than the collector follows beside the running game, so their memory is not its business. Whoever is done with a sound disposes
/// it; one that is forgotten stays in memory.
/// </summary>
public sealed unsafe class MonoSound(int length) : IDisposable
{
    private float* _samples = (float*)NativeMemory.AllocZeroed((nuint)length, sizeof(float));

    /// <summary>Samples.</summary>
    public int Length { get; private set; } = length;

    /// <summary>Silent at first, and none when it is disposed.</summary>
    public Span<float> Samples => new(_samples, Length);

    /// <summary>Keeps no more than its beginning.</summary>
    public void Cut(int length) => Length = Math.Min(Length, length);

    public void Dispose()
    {
        NativeMemory.Free(_samples);
        _samples = null;
        Length = 0;
    }
}
