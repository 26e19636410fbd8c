using Engine.Files;

namespace Engine.Sound;

/// <summary>Keeps rendered sounds on disk, each with all that it is made of: its source.</summary>
internal sealed class SoundCache(string folder)
{
    public ReadOnlyMemory<short>? Find(string name, string source) => KeptFile.Map<short>(PathOf(name), KeptFile.StampOf(source));

    public bool Has(string name, string source) => KeptFile.IsThere(PathOf(name), KeptFile.StampOf(source));

    public void Write(string name, string source, ReadOnlySpan<short> samples) =>
        KeptFile.Write(PathOf(name), KeptFile.StampOf(source), samples);

    private string PathOf(string name) => Path.Combine(folder, name + ".pcm");
}
