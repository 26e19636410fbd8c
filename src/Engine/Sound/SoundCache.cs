using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Engine.Diagnostics;

namespace Engine.Sound;

/// <summary>
/// Keeps rendered sounds on disk. Each file begins with a mark made of its samples and of all that they were rendered from:
/// one that doesn't fit is outdated or damaged, and counts as absent.
/// </summary>
internal sealed class SoundCache(string folder)
{
    /// <param name="source">all that the sound is made of</param>
    public short[]? Read(string name, string source)
    {
        try
        {
            using var file = File.OpenRead(PathOf(name));
            Span<byte> mark = stackalloc byte[SHA256.HashSizeInBytes];
            file.ReadExactly(mark);
            short[] samples = new short[(file.Length - mark.Length) / sizeof(short)];
            file.ReadExactly(MemoryMarshal.AsBytes(samples.AsSpan()));
            return mark.SequenceEqual(Mark(source, samples)) ? samples : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>A disk that takes nothing only costs time at the next start.</summary>
    public void Write(string name, string source, short[] samples)
    {
        string path = PathOf(name), beside = $"{path}.{Environment.ProcessId}";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            using (var file = File.Create(beside))
            {
                file.Write(Mark(source, samples));
                file.Write(MemoryMarshal.AsBytes(samples.AsSpan()));
            }
            File.Move(beside, path, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The sound '{name}' can't be kept: {error.Message}");
        }
    }

    private string PathOf(string name) => Path.Combine(folder, name + ".pcm");

    private static byte[] Mark(string source, short[] samples)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes(source));
        hash.AppendData(MemoryMarshal.AsBytes(samples.AsSpan()));
        return hash.GetHashAndReset();
    }
}
