/*
 * Turns a PackedFigure into bytes and back through pairs of private methods, one writing and one
 * reading each kind of part. Nothing in the bytes names a field, so both sides of a pair must keep
 * the same order and types. Lists start with their count; Each handles elements one by one, Values
 * copies them as raw memory. The bytes are not checked here: FigureStore passes in only what
 * KeptFile has matched against stamp and checksum.
 */
using System.Runtime.InteropServices;

namespace Engine.Figures.Store;

/// <summary>A packed figure as bytes. Vertices lie there as the graphics card wants them, so reading is little more than copying.</summary>
public static class FigureFormat
{
    /// <summary>
    /// The span looks into the stream's own buffer, cut to Length because the buffer can be longer
    /// than what was written.
    /// </summary>
    public static ReadOnlySpan<byte> Write(PackedFigure figure)
    {
        var bytes = new MemoryStream();
        Write(new BinaryWriter(bytes), figure);
        return bytes.GetBuffer().AsSpan(0, (int)bytes.Length);
    }

    public static PackedFigure Read(byte[] bytes) => Read(new BinaryReader(new MemoryStream(bytes)));

    private static void Write(BinaryWriter to, PackedFigure figure)
    {
        to.Write(figure.Name);
        to.Write(figure.IsRoom);
        Each(to, figure.Pieces, Write);
        Each(to, figure.Bones, Write);
        Values(to, figure.Lamps);
        Values(to, figure.Glows);
        Each(to, [.. figure.Info], Write);
        Values(to, [figure.Low, figure.High]);
    }

    private static PackedFigure Read(BinaryReader from)
    {
        string name = from.ReadString();
        bool isRoom = from.ReadBoolean();
        // Tuple elements are evaluated from left to right, which keeps the reads in the order of
        // the writes.
        var (pieces, bones, lamps, glows) = (Each(from, ReadPiece), Each(from, ReadBone), Values<Lamp>(from), Values<Glow>(from));
        var info = Each(from, ReadInfo);
        var box = Values<Vector3>(from);
        return new PackedFigure(name, isRoom, pieces, bones, lamps, glows)
        { Info = new Dictionary<string, string>(info), Low = box[0], High = box[1] };
    }

    private static void Write(BinaryWriter to, PackedPiece piece)
    {
        Values(to, piece.Vertices);
        Values(to, piece.Corners);
        Values(to, [piece.Picture, piece.Outline, piece.Shadow]);
    }

    private static PackedPiece ReadPiece(BinaryReader from)
    {
        var (vertices, corners, ranges) = (Values<PackedVertex>(from), Values<ushort>(from), Values<CornerRange>(from));
        return new PackedPiece(vertices, corners, ranges[0], ranges[1], ranges[2]);
    }

    private static void Write(BinaryWriter to, Bone bone)
    {
        to.Write(bone.Name);
        to.Write(bone.Parent);
        Values(to, [bone.Rest]);
    }

    private static Bone ReadBone(BinaryReader from) => new(from.ReadString(), from.ReadInt32(), Values<Vector3>(from)[0]);

    private static void Write(BinaryWriter to, KeyValuePair<string, string> info)
    {
        to.Write(info.Key);
        to.Write(info.Value);
    }

    private static KeyValuePair<string, string> ReadInfo(BinaryReader from) => new(from.ReadString(), from.ReadString());

    private static void Each<T>(BinaryWriter to, T[] all, Action<BinaryWriter, T> write)
    {
        to.Write(all.Length);
        foreach (var one in all) write(to, one);
    }

    private static T[] Each<T>(BinaryReader from, Func<BinaryReader, T> read)
    {
        var all = new T[from.ReadInt32()];
        for (int i = 0; i < all.Length; i++) all[i] = read(from);
        return all;
    }

    /// <summary>
    /// The count is in elements, not bytes: the two corners of the box give 2 and then 24 bytes.
    /// The layout of T is the format, so moving a field in such a struct changes the bytes.
    /// </summary>
    private static void Values<T>(BinaryWriter to, ReadOnlySpan<T> values) where T : unmanaged
    {
        to.Write(values.Length);
        to.Write(MemoryMarshal.AsBytes(values));
    }

    private static T[] Values<T>(BinaryReader from) where T : unmanaged
    {
        var values = new T[from.ReadInt32()];
        // Goes past the reader to its stream, which works because BinaryReader takes no more bytes
        // than each value needs. ReadExactly throws if the stream ends too early.
        from.BaseStream.ReadExactly(MemoryMarshal.AsBytes(values.AsSpan()));
        return values;
    }
}
