namespace Engine.Painting;

/// <summary>Quads in the order of painting; keeps its room when cleared, so a frame allocates nothing.</summary>
public sealed class QuadList
{
    private Quad[] _quads = new Quad[256];

    public int Count { get; private set; }

    public Span<Quad> Span => _quads.AsSpan(0, Count);

    public ref Quad Add()
    {
        if (Count == _quads.Length) Array.Resize(ref _quads, Count * 2);
        return ref _quads[Count++];
    }

    public void Clear() => Count = 0;
}
