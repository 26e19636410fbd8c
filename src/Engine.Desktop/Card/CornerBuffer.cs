using System.Runtime.CompilerServices;
using Raylib_cs;

namespace Engine.Desktop.Card;

/// <param name="Kind">Rlgl.FLOAT or Rlgl.UNSIGNED_BYTE; bytes arrive as 0 to 1.</param>
internal readonly record struct CornerField(int Count, int Kind, int Offset);

/// <summary>
/// Triangles that are new in every frame. Several buffers take turns, so that nobody waits for the card to finish with the last one.
/// </summary>
internal sealed unsafe class CornerBuffer<TCorner>(params CornerField[] fields) where TCorner : unmanaged
{
    private const int Turns = 3;

    private readonly Slot[] _slots = new Slot[Turns];
    private int _turn;

    /// <summary>Sends the corners and returns the vertex array to draw them from.</summary>
    public uint Send(ReadOnlySpan<TCorner> corners)
    {
        _turn = (_turn + 1) % Turns;
        ref var slot = ref _slots[_turn];
        if (slot.Capacity < corners.Length) slot = Grow(slot, corners.Length);
        fixed (TCorner* first = corners) Rlgl.UpdateVertexBuffer(slot.Buffer, first, corners.Length * Unsafe.SizeOf<TCorner>(), 0);
        return slot.VertexArray;
    }

    private Slot Grow(Slot old, int wanted)
    {
        if (old.Capacity > 0)
        {
            Rlgl.UnloadVertexArray(old.VertexArray);
            Rlgl.UnloadVertexBuffer(old.Buffer);
        }
        int capacity = Math.Max(6 * 256, (int)BitOperations.RoundUpToPowerOf2((uint)wanted));
        uint id = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(id);
        uint buffer = Rlgl.LoadVertexBuffer(null, capacity * Unsafe.SizeOf<TCorner>(), true);
        for (int i = 0; i < fields.Length; i++)
        {
            var field = fields[i];
            Rlgl.SetVertexAttribute((uint)i, field.Count, field.Kind, field.Kind != Rlgl.FLOAT, Unsafe.SizeOf<TCorner>(), field.Offset);
            Rlgl.EnableVertexAttribute((uint)i);
        }
        Rlgl.DisableVertexArray();
        return new Slot(id, buffer, capacity);
    }

    private readonly record struct Slot(uint VertexArray, uint Buffer, int Capacity);
}
