using Engine.Content;
using Engine.Painting;
using Engine.Painting.Pictures;
using Engine.Painting.Surfaces;
using Engine.Rendering;

namespace Engine.Ui;

/// <summary>A surface, an icon or a piece of art. Without a picture it is clear, and can still be clicked.</summary>
public class Image : Graphic
{
    [Authored] private Sprite? _sprite;

    /// <summary>A picture style of the look, for pictures that come without one: a portrait stays round, whoever is on it.</summary>
    [Authored] private string? _finish;

    /// <summary>
    /// Repeats the picture at this size in units, from the upper left corner. 0 takes the rectangle's own width or height.
    /// </summary>
    [Authored] private Vector2? _tile;

    /// <summary>The part that is shown, from 0 to 1.</summary>
    [Authored(Min = 0, Max = 1)] private float _fill = 1;

    /// <summary>Where the filled part begins, or that it goes round.</summary>
    [Authored] private FillFrom _fillFrom;

    /// <summary>Shader and properties with which the image is drawn.</summary>
    [Authored] private Material? _material;

    /// <summary>A sticker that was picked out: its cut edge says so.</summary>
    [Authored] private bool _chosen;

    /// <summary>
    /// Looks hovered and pressed together with the control above it, as the picture on the control's own object always does.
    /// </summary>
    [Authored] private bool _showsState;

    private (Sprite? Sprite, bool IsGrey, bool IsBlack, SurfaceStyle? Surface, PictureStyle? Picture) _found;
    private Picture? _picture;
    private Surface? _surface;
    private (SurfaceStyle Style, int Width, int Height, float Scale, SurfaceState State, float Press) _surfaceWish;
    private (Sprite Sprite, Picture Picture)? _lastShown, _awaited;

    public Sprite? Sprite
    {
        get => _sprite;
        set => _sprite = value;
    }

    public float FillAmount
    {
        get => _fill;
        set => _fill = Math.Clamp(value, 0, 1);
    }

    public Material? Material
    {
        get => _material;
        set => _material = value;
    }

    public bool Chosen
    {
        get => _chosen;
        set => _chosen = value;
    }

    /// <summary>Shows a disc or a pill.</summary>
    public bool IsRound => _sprite != null && PaintBox.Current.Look.TrySurface(_sprite.Name) is { } surface
        && surface.Corner * 2 >= Math.Min(Rect.Width, Rect.Height);

    internal bool ShowsState => _showsState;

    /// <summary>Nothing shines through anywhere in its rectangle. Known once it was painted.</summary>
    internal bool IsOpaque => _fill >= 1 && _material == null && Colour.A >= 1 && (IsPlain
        || _found.Surface is { Shape: SurfaceShape.Round, Corner: 0, Corners: null, Face: { Top.A: 255, Bottom.A: 255 } });

    /// <summary>
    /// The look knows no black. A face in it is ink, and a picture becomes a flat shape, like whoever is not found yet.
    /// </summary>
    private bool IsBlack => _colour is { R: 0, G: 0, B: 0 };

    /// <summary>The colour is already in what was painted, so only its strength is left to be applied.</summary>
    private bool IsPaintedIn => !IsPlain && (_found.Surface?.SparesEdge ?? IsBlack);

    /// <summary>A white rectangle. Asked instead of the sprite, since comparing names takes time for everything on the screen.</summary>
    private bool IsPlain => _found is { Surface: null, Picture: null };

    internal bool GoesRound => _fill < 1 && _fillFrom == FillFrom.Round;

    /// <summary>It is there to be clicked, hides what lies behind it, or belongs to something that follows the pointer.</summary>
    private protected override bool TakesPointerByNature
    {
        get
        {
            if (_sprite == null ? _finish == null : PaintBox.Current.Look.TrySurface(_sprite.Name) is { Solid: true }) return true;
            if (Rect.Width * Rect.WorldScale >= GameScreen.Width - 1 && Rect.Height * Rect.WorldScale >= GameScreen.Height - 1) return true;
            for (var at = Object; at != null; at = at.Parent)
                for (int i = 0; i < at.Behaviours.Count; i++)
                    if (at.Behaviours[i] is Control or IPointerDown or IPointerUp or IDragged or IScrolled) return true;
            return false;
        }
    }

    internal override bool IsClear => _sprite == null || _fill <= 0 || _colour is { A: <= 0 };

    internal override void Paint(in PaintSpot spot)
    {
        if (_sprite == null || spot.PixelWidth <= 0 || spot.PixelHeight <= 0) return;
        if (_found.Sprite != (object)_sprite || _found.IsGrey != spot.IsGrey || _found.IsBlack != IsBlack)
            Find(spot.Box, _sprite, spot.IsGrey);
        int first = spot.Into.Count;
        if (IsPlain)
            spot.Box.Atlas.Fill(spot.Into, spot.Corner.X, spot.Corner.Y, spot.PixelWidth, spot.PixelHeight, Rgba.White);
        else if (_tile is { } tile) PaintTiles(_sprite, spot, tile);
        else PaintSprite(_sprite, spot);
        if (_fill < 1) Cut(spot, first);
        if (_colour is { } colour)
            Tint(spot.Into.Span[first..], (IsPaintedIn ? Rgba.White.Faded(Math.Min(1, colour.A)) : Rgba.Of(colour)).Premultiplied);
        if (_material != null) Tint(spot.Into.Span[first..], Rgba.Of(_material.Tint).Premultiplied);
    }

    /// <summary>How far the middle of the face lies above the middle of the rectangle, in units.</summary>
    internal float FaceShift(float press) =>
        _found.Surface is { Lip: > 0 } surface ? surface.Lip / 2 - PaintBox.Current.Look.States.PressDepth * press : 0;

    private void PaintTiles(Sprite sprite, in PaintSpot spot, Vector2 tile)
    {
        float width = tile.X > 0 ? MathF.Ceiling(tile.X * spot.Scale) : spot.PixelWidth;
        float height = tile.Y > 0 ? MathF.Ceiling(tile.Y * spot.Scale) : spot.PixelHeight;
        var (from, to) = (spot.Corner, spot.Corner + spot.Size);
        int first = spot.Into.Count;
        for (float top = to.Y; top > from.Y + 0.5f; top -= height)
            for (float left = from.X; left < to.X - 0.5f; left += width)
                PaintSprite(sprite, spot with { Corner = new Vector2(left, top - height), Size = new Vector2(width, height) });
        Cut(spot.Into.Span[first..], from.X, from.Y, to.X, to.Y);
    }

    private void PaintSprite(Sprite sprite, in PaintSpot spot)
    {
        if (_found.Surface is { } surface)
        {
            // A flat end would stick out of a round frame shortly before.
            if ((1 - _fill) * spot.PixelWidth < spot.PixelHeight / 3f && GrowsByWidth(surface)) surface = spot.Box.Surfaces.Full(surface);
            if (surface.SparesEdge && _colour is { } dye)
                surface = spot.Box.Surfaces.Dyed(surface, IsBlack ? Rgba.Ink : Rgba.Of(dye with { A = 1 }));

            // A bar is shorter rather than cut, so that its end stays round.
            int width = GrowsByWidth(surface) ? Math.Max(1, (int)MathF.Round(spot.PixelWidth * _fill)) : spot.PixelWidth;
            var state = _chosen && spot.State != SurfaceState.Disabled ? SurfaceState.Chosen : spot.State;
            var wish = (surface, width, spot.PixelHeight, spot.Scale, state, spot.Press);
            if (_surface == null || wish != _surfaceWish)
                (_surface, _surfaceWish) = (spot.Box.Surfaces.Get(surface, width, spot.PixelHeight, spot.Scale, state, spot.Press), wish);
            _surface.Write(spot.Into, spot.Corner.X, spot.Corner.Y, width);
        }
        else PaintPicture(sprite, spot);
    }

    /// <summary>
    /// While a worker paints art at a new size, the last size stands in. Else it would blink at the end of every motion. What never keeps a size for
    /// long enough takes the first that is painted: else nothing would be seen of it before it stands still.
    /// </summary>
    private void PaintPicture(Sprite sprite, in PaintSpot spot)
    {
        if (_picture?.IsFor(spot.PixelWidth, spot.PixelHeight, spot.Scale) != true)
            _picture = spot.Box.Pictures.Get(sprite.Name, _found.Picture!, spot.PixelWidth, spot.PixelHeight, spot.Scale);
        int before = spot.Into.Count;
        _picture.Write(spot.Into, spot.Corner.X, spot.Corner.Y);
        if (spot.Into.Count > before)
        {
            (_lastShown, _awaited) = ((sprite, _picture), null);
            return;
        }
        if (_awaited?.Sprite != sprite) _awaited = (sprite, _picture);
        if (_awaited.Value.Picture.CanBePainted) (_lastShown, _awaited) = (_awaited, (sprite, _picture));
        if (_lastShown is var (shown, standIn) && shown == sprite)
            standIn.WriteStretched(spot.Into, spot.Corner.X, spot.Corner.Y, spot.PixelWidth, spot.PixelHeight);
    }

    private void Find(PaintBox box, Sprite sprite, bool isGrey)
    {
        _picture = null;
        var surface = box.Look.TrySurface(sprite.Name);
        if (surface != null || sprite == Sprite.Plain)
        {
            _found = (sprite, isGrey, IsBlack, surface, null);
            return;
        }
        var style = box.Look.Picture(sprite.Style == Sprite.NoStyle ? _finish ?? Sprite.NoStyle : sprite.Style);
        if (sprite.Main != null) style = style with { Main = box.Look.Colour(sprite.Main).Top };
        else if (isGrey && style.Main == box.Look.Colour("ink").Top) style = style with { Main = box.Look.Colour("off-text").Top };
        if (sprite.Accent != null) style = style with { Accent = box.Look.Colour(sprite.Accent).Top };
        if (IsBlack) style = style with { Main = box.Look.Colour("missing").Top };
        _found = (sprite, isGrey, IsBlack, null, style);
    }

    private bool GrowsByWidth(SurfaceStyle surface) => surface.Shape == SurfaceShape.Fill && _fillFrom == FillFrom.Left;

    private void Cut(in PaintSpot spot, int first)
    {
        if (_found.Surface is { } surface && GrowsByWidth(surface)) return;
        if (GoesRound) return; // the corners of a piece of cake are cut when it is drawn
        var (from, to) = (spot.Corner, spot.Corner + spot.Size);
        // Edge and shadow reach beyond the rectangle and stay on the sides that are not cut.
        var (left, bottom, right, top) = (float.MinValue, float.MinValue, float.MaxValue, float.MaxValue);
        switch (_fillFrom)
        {
            case FillFrom.Left: right = float.Lerp(from.X, to.X, _fill); break;
            case FillFrom.Right: left = float.Lerp(to.X, from.X, _fill); break;
            case FillFrom.Bottom: top = float.Lerp(from.Y, to.Y, _fill); break;
            case FillFrom.Top: bottom = float.Lerp(to.Y, from.Y, _fill); break;
        }
        Cut(spot.Into.Span[first..], left, bottom, right, top);
    }

    private static void Cut(Span<Quad> quads, float left, float bottom, float right, float top)
    {
        foreach (ref var quad in quads)
            if (!quad.Cut(left, bottom, right, top)) quad = quad with { Right = quad.Left };
    }

    private static void Tint(Span<Quad> quads, Rgba colour)
    {
        foreach (ref var quad in quads) (quad.TopColour, quad.BottomColour) = (quad.TopColour * colour, quad.BottomColour * colour);
    }
}

public enum FillFrom
{
    Left,
    Right,
    Bottom,
    Top,
    /// <summary>Round the middle: from above to the right.</summary>
    Round,
}
