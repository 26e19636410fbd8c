/*
 * Uploads the pieces of a figure in slices limited by a byte budget, so that a large mesh spreads
 * over several calls. Send walks through the pieces in order and lets Begin create the vertex
 * array and buffers when a piece has its first turn. The meshes may be drawn once IsReady is true.
 */
using System.Runtime.InteropServices;
using Engine.Figures;
using Raylib_cs;

namespace Engine.Desktop.Card;

/// <summary>The mesh of a figure on the graphics card, sent there bit by bit. It goes when the figure is forgotten.</summary>
internal sealed unsafe class CardFigure(PackedPiece[] pieces, Discarded discarded)
{
    private const int SignedShort = 0x1402; // Rlgl has no name for it

    private readonly List<uint> _buffers = [];
    /// <summary>
    /// Index of the piece being sent, and how many of its bytes have gone; the second returns to 0
    /// with each finished piece.
    /// </summary>
    private int _next, _sent;
    private uint _vertices;

    /// <summary>
    /// Finalizers run on a thread of their own, without the drawing context, so the ids are only
    /// queued here.
    /// </summary>
    ~CardFigure()
    {
        foreach (var mesh in Meshes) discarded.VertexArray(mesh.Id);
        foreach (uint buffer in _buffers) discarded.Buffer(buffer);
    }

    /// <param name="Id">The vertex array.</param>
    internal readonly record struct Mesh(uint Id, PackedPiece Piece);

    /// <summary>
    /// Begin adds a mesh before its vertices have arrived, so check IsReady first.
    /// </summary>
    public List<Mesh> Meshes { get; } = [];

    public bool IsReady => _next == pieces.Length;

    /// <summary>Sends at most so many bytes and says how many are left to spend.</summary>
    public int Send(int budget)
    {
        while (!IsReady && budget > 0)
        {
            var piece = pieces[_next];
            var bytes = MemoryMarshal.AsBytes(piece.Vertices.AsSpan());
            if (_sent == 0) Begin(piece, bytes.Length);
            // With 1,500,000 bytes and a budget of 1,048,576, the first call sends 1,048,576 and
            // returns 0; the next sends 451,424 and returns 597,152.
            int count = Math.Min(budget, bytes.Length - _sent);
            fixed (byte* from = bytes[_sent..]) Rlgl.UpdateVertexBuffer(_vertices, from, count, _sent);
            (_sent, budget) = (_sent + count, budget - count);
            if (_sent == bytes.Length) (_next, _sent) = (_next + 1, 0);
        }
        return budget;
    }

    /// <summary>
    /// The corner indices go in one piece and are not counted against the budget.
    /// </summary>
    private void Begin(PackedPiece piece, int size)
    {
        uint id = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(id);
        _vertices = Rlgl.LoadVertexBuffer(null, size, false);
        Describe(0, 4, Rlgl.FLOAT, false, PackedVertex.SurfacePlace);
        Describe(1, 4, SignedShort, true, PackedVertex.NormalPlace);
        Describe(2, 4, Rlgl.UNSIGNED_BYTE, true, PackedVertex.ColourPlace);
        Describe(3, 4, Rlgl.UNSIGNED_BYTE, true, PackedVertex.LightPlace);
        // Not normalised: the shader gets 0 to 255 here, while the other bytes arrive as 0 to 1.
        Describe(4, 4, Rlgl.UNSIGNED_BYTE, false, PackedVertex.BonesPlace);
        Describe(5, 4, Rlgl.UNSIGNED_BYTE, true, PackedVertex.LampsPlace);
        fixed (ushort* corners = piece.Corners) _buffers.Add(
            Rlgl.LoadVertexBufferElement(corners, piece.Corners.Length * sizeof(ushort), false));
        Rlgl.DisableVertexArray();
        _buffers.Add(_vertices);
        Meshes.Add(new Mesh(id, piece));
    }

    private static void Describe(uint place, int count, int type, bool normalised, int offset)
    {
        Rlgl.SetVertexAttribute(place, count, type, normalised, PackedVertex.Size, offset);
        Rlgl.EnableVertexAttribute(place);
    }
}
