using System.Runtime.CompilerServices;
using Engine.Figures;
using Engine.Rendering;

namespace Engine.Desktop.Card;

/// <summary>Finds the copy on the graphics card for what the game holds in memory, and makes it when it is first wanted.</summary>
internal sealed class CardStore
{
    /// <summary>Bytes of meshes sent in one frame: about a millisecond's work.</summary>
    private const int FrameBudget = 1 << 20;

    private readonly ConditionalWeakTable<Texture, CardTexture> _textures = [];
    private readonly ConditionalWeakTable<PackedFigure, CardFigure> _figures = [];
    private readonly Queue<CardFigure> _waiting = new();

    public Discarded Discarded { get; } = new();

    public uint Find(Texture texture)
    {
        if (!_textures.TryGetValue(texture, out var copy)) _textures.Add(texture, copy = new CardTexture(texture, Discarded));
        copy.Update(texture);
        return copy.Id;
    }

    /// <summary>Nothing while the mesh is still on its way.</summary>
    public CardFigure? Find(PackedFigure figure)
    {
        if (!_figures.TryGetValue(figure, out var copy))
        {
            _figures.Add(figure, copy = new CardFigure(figure.Pieces, Discarded));
            _waiting.Enqueue(copy);
        }
        return copy.IsReady ? copy : null;
    }

    /// <summary>Goes on with what waits; once a frame.</summary>
    public void Send(int budget = FrameBudget)
    {
        while (budget > 0 && _waiting.TryPeek(out var first))
        {
            budget = first.Send(budget);
            if (first.IsReady) _waiting.Dequeue();
        }
    }

    public void SendAll() => Send(int.MaxValue);
}
