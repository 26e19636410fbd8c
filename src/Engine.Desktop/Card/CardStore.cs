using System.Runtime.CompilerServices;
using Engine.Figures;
using Engine.Painting;
using Engine.Rendering;

namespace Engine.Desktop.Card;

/// <summary>Finds the copy on the graphics card for what the game holds in memory, and makes it when it is first wanted.</summary>
internal sealed class CardStore
{
    /// <summary>Bytes of meshes sent in one frame: about a millisecond's work.</summary>
    private const int FrameBudget = 1 << 20;

    /// <summary>What a start paints on until the player can begin: a page for large pictures, and one for all others.</summary>
    private const int FirstPages = 2;

    private readonly ConditionalWeakTable<Texture, CardTexture> _textures = [];
    private readonly ConditionalWeakTable<PackedFigure, CardFigure> _figures = [];
    private readonly Queue<CardFigure> _waiting = new();
    private readonly Stack<uint> _emptyPages = new();
    private int _pages;

    public Discarded Discarded { get; } = new();

    /// <summary>
    /// Makes room for one of the first pages; false if all have some. Without a graphics card that takes a twentieth of a second, which
    /// only a loading screen has.
    /// </summary>
    public bool MakeRoom()
    {
        if (_pages >= FirstPages) return false;
        _emptyPages.Push(CardTexture.MakeEmpty(Atlas.UsualPageSize, Atlas.UsualPageSize));
        _pages++;
        return true;
    }

    public uint Find(Texture texture)
    {
        if (!_textures.TryGetValue(texture, out var copy))
            _textures.Add(texture, copy = new CardTexture(texture, RoomFor(texture), Discarded));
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

    private uint? RoomFor(Texture texture)
    {
        if (texture is not { Version: > 0, Width: Atlas.UsualPageSize, Height: Atlas.UsualPageSize }) return null;
        if (_emptyPages.TryPop(out uint room)) return room;
        _pages++;
        return null;
    }
}
