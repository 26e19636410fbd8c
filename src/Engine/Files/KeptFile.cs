using System.Buffers;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Engine.Diagnostics;

namespace Engine.Files;

/// <summary>
/// Keeps on disk what took long to make, behind a stamp of all that it was made from and a checksum. A file that was made from
/// something else, is damaged or can't be read counts as absent: a disk that does not serve only costs time.
/// </summary>
internal static class KeptFile
{
    private const int StampSize = 16, HeadSize = StampSize + sizeof(uint), BlockSize = 1 << 16;

    public static UInt128 StampOf(string source) => BitConverter.ToUInt128(SHA256.HashData(Encoding.UTF8.GetBytes(source)));

    /// <summary>Looks at the stamp alone: the rest may still turn out to be damaged.</summary>
    public static bool IsThere(string path, UInt128 stamp) => Open(path, stamp, static (_, _) => true);

    public static T[]? Read<T>(string path, UInt128 stamp) where T : unmanaged => Open(path, stamp, static (file, checksum) =>
    {
        var content = new T[(file.Length - HeadSize) / Unsafe.SizeOf<T>()];
        var bytes = MemoryMarshal.AsBytes(content.AsSpan());
        file.ReadExactly(bytes);
        return Checksum(bytes) == checksum ? content : null;
    });

    /// <summary>
    /// Leaves the content on the disk: the system brings into memory what is used, and lets go of it when it needs the room. For large
    /// content that is used bit by bit.
    /// </summary>
    public static ReadOnlyMemory<T>? Map<T>(string path, UInt128 stamp) where T : unmanaged =>
        Open(path, stamp, static (file, checksum) => ChecksumOfRest(file) == checksum ? new MappedFile<T>(file, HeadSize) : null)?.Memory;

    /// <summary>Written beside and renamed, so that nobody ever finds half a file.</summary>
    public static void Write<T>(string path, UInt128 stamp, ReadOnlySpan<T> content) where T : unmanaged
    {
        try
        {
            DeleteLeftovers(Directory.CreateDirectory(Path.GetDirectoryName(path)!), Path.GetFileName(path));
            Write(path, $"{path}.{Guid.NewGuid():N}.new", stamp, MemoryMarshal.AsBytes(content));
        }
        catch (Exception error) when (IsOfDisk(error))
        {
            Log.Warning($"'{path}' can't be kept: {error.Message}");
        }
    }

    /// <param name="read">Is given the file behind its head, and the checksum that stands there.</param>
    private static TFound? Open<TFound>(string path, UInt128 stamp, Func<FileStream, uint, TFound?> read)
    {
        try
        {
            if (!File.Exists(path)) return default;
            using var file = File.OpenRead(path);
            Span<byte> head = stackalloc byte[HeadSize];
            bool isWhole = file.ReadAtLeast(head, HeadSize, throwOnEndOfStream: false) == HeadSize;
            return isWhole && BitConverter.ToUInt128(head) == stamp ? read(file, BitConverter.ToUInt32(head[StampSize..])) : default;
        }
        catch (Exception error) when (IsOfDisk(error))
        {
            return default;
        }
    }

    private static void Write(string path, string beside, UInt128 stamp, ReadOnlySpan<byte> bytes)
    {
        try
        {
            using (var file = File.Create(beside))
            {
                file.Write(BitConverter.GetBytes(stamp));
                file.Write(BitConverter.GetBytes(Checksum(bytes)));
                file.Write(bytes);
            }
            File.Move(beside, path, overwrite: true);
        }
        finally
        {
            File.Delete(beside); // left over when the disk is full
        }
    }

    private static bool IsOfDisk(Exception error) => error is IOException or UnauthorizedAccessException;

    /// <summary>A game that ends while it writes leaves what it has written so far. Another game may be writing now.</summary>
    private static void DeleteLeftovers(DirectoryInfo folder, string name)
    {
        foreach (var file in folder.EnumerateFiles($"{name}.*.new"))
            if (file.LastWriteTimeUtc < DateTime.UtcNow.AddHours(-1)) file.Delete();
    }

    private static uint ChecksumOfRest(FileStream file)
    {
        uint sum = (uint)(file.Length - file.Position);
        byte[] block = ArrayPool<byte>.Shared.Rent(BlockSize);
        int count;
        while ((count = file.ReadAtLeast(block.AsSpan(0, BlockSize), BlockSize, throwOnEndOfStream: false)) > 0)
            sum = Checksum(sum, block.AsSpan(0, count));
        ArrayPool<byte>.Shared.Return(block);
        return sum;
    }

    private static uint Checksum(ReadOnlySpan<byte> bytes) => Checksum((uint)bytes.Length, bytes);

    /// <param name="sum">That of all before. Only the last part may end within a word.</param>
    private static uint Checksum(uint sum, ReadOnlySpan<byte> bytes)
    {
        var words = MemoryMarshal.Cast<byte, ulong>(bytes);
        foreach (ulong word in words) sum = BitOperations.Crc32C(sum, word);
        foreach (byte last in bytes[(words.Length * sizeof(ulong))..]) sum = BitOperations.Crc32C(sum, last);
        return sum;
    }
}
