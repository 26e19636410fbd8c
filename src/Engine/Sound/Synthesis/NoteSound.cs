using System.Runtime.InteropServices;

namespace Engine.Sound.Synthesis;

/// <summary>
/// A mono sound for the moments until it is mixed in. Those of one piece of music take hundreds of megabytes one after the other, faster
/// than the collector follows beside the running game, so their memory is not its business. Whoever mixes a sound in disposes it; one
/// that is forgotten stays in memory.
/// </summary>
public sealed unsafe class NoteSound(int length) : IDisposable
{
    private float* _samples = (float*)NativeMemory.AllocZeroed((nuint)length, sizeof(float));

    public int Length { get; private set; } = length;

    /// <summary>Silent at first, and none when it is disposed.</summary>
    public Span<float> Samples => new(_samples, Length);

    public void Dispose()
    {
        NativeMemory.Free(_samples);
        _samples = null;
        Length = 0;
    }
}
