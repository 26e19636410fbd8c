using System.Runtime.InteropServices;

namespace Engine.Figures.Store;

/// <summary>A packed figure on disk, behind the stamp of what it was made from and a checksum.</summary>
public static class FigureFile
{
    private const int StampSize = 16, HeadSize = StampSize + sizeof(uint);

    /// <summary>Nothing if the file is missing, damaged, or made from something else.</summary>
    public static PackedFigure? Read(string path, UInt128 stamp)
    {
        if (!File.Exists(path)) return null;
        byte[] bytes = File.ReadAllBytes(path);
        if (bytes.Length < HeadSize || BitConverter.ToUInt128(bytes) != stamp || BitConverter.ToUInt32(bytes, StampSize) != Checksum(bytes.AsSpan(HeadSize))) return null;
        return FigureFormat.Read(new BinaryReader(new MemoryStream(bytes, HeadSize, bytes.Length - HeadSize)));
    }

    /// <summary>Written beside and renamed, so that nobody ever finds half a file.</summary>
    public static void Write(string path, PackedFigure figure, UInt128 stamp)
    {
        var content = new MemoryStream();
        FigureFormat.Write(new BinaryWriter(content), figure);
        var bytes = content.GetBuffer().AsSpan(0, (int)content.Length);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string beside = $"{path}.{Guid.NewGuid():N}.new";
        using (var file = File.Create(beside))
        {
            file.Write(BitConverter.GetBytes(stamp));
            file.Write(BitConverter.GetBytes(Checksum(bytes)));
            file.Write(bytes);
        }
        File.Move(beside, path, overwrite: true);
    }

    private static uint Checksum(ReadOnlySpan<byte> bytes)
    {
        uint sum = (uint)bytes.Length;
        var words = MemoryMarshal.Cast<byte, ulong>(bytes);
        foreach (ulong word in words) sum = BitOperations.Crc32C(sum, word);
        foreach (byte last in bytes[(words.Length * sizeof(ulong))..]) sum = BitOperations.Crc32C(sum, last);
        return sum;
    }
}
