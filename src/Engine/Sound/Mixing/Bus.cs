namespace Engine.Sound.Mixing;

/// <summary>Where the sounds of one chunk add up.</summary>
internal sealed class Bus
{
    public float[] Left { get; } = new float[Mixer.ChunkSize];
    public float[] Right { get; } = new float[Mixer.ChunkSize];

    public void Clear()
    {
        Array.Clear(Left);
        Array.Clear(Right);
    }
}
