using Engine.Content;

namespace Engine.Objects;

/// <summary>Several layers, one bit for each. Written as a list of their names.</summary>
public readonly record struct LayerMask(int Bits) : IWrittenAs<LayerMask, Layer[]>
{
    public static readonly LayerMask All = new(-1);

    public static LayerMask FromWritten(Layer[] written) => new(written.Aggregate(0, (bits, layer) => bits | 1 << layer.Number));

    public bool Contains(int layer) => (Bits >> layer & 1) != 0;
}
