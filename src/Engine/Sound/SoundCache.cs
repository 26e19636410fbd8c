using Engine.Diagnostics;
using Engine.Files;

namespace Engine.Sound;

/// <summary>Keeps rendered sounds on disk. A disk that does not serve only costs time at the next start.</summary>
internal sealed class SoundCache(string folder)
{
    /// <param name="source">All that the sound is made of.</param>
    public ReadOnlyMemory<short>? Find(string name, string source)
    {
        try
        {
            return KeptFile.Map<short>(PathOf(name), KeptFile.StampOf(source));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    public bool Has(string name, string source)
    {
        try
        {
            return KeptFile.IsThere(PathOf(name), KeptFile.StampOf(source));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    public void Write(string name, string source, ReadOnlySpan<short> samples)
    {
        try
        {
            KeptFile.Write<short>(PathOf(name), KeptFile.StampOf(source), samples);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The sound '{name}' can't be kept: {error.Message}");
        }
    }

    private string PathOf(string name) => Path.Combine(folder, name + ".pcm");
}
