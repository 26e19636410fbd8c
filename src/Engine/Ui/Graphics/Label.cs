using Engine.Content;
using Engine.Painting;
using Engine.Painting.Text;
using Engine.Rendering;
using Engine.Values;

namespace Engine.Ui;

/// <summary>A text in one of the look's styles. It may colour parts of itself, see `Typesetter`.</summary>
public class Label : Graphic, IHasSize
{
    /// <summary>A text that is too long shrinks to no less than this part of its size, and to no less than this many units.</summary>
    private const float SmallestPart = 0.6f, SmallestSize = 13;

    [Authored] private string _text = "";

    [Authored] private TextLook _style = "body";

    /// <summary>Font size that replaces the style's.</summary>
    [Authored] private float _size;

    /// <summary>Font weight that replaces the style's.</summary>
    [Authored] private FontWeight? _weight;
    [Authored] private TextAlign _align;

    /// <summary>Up and down, in a rectangle that is higher than the text.</summary>
    [Authored] private Align _upright = Align.Centre;

    /// <summary>Breaks lines at the edge of its rectangle, unless that follows the text.</summary>
    [Authored] private bool _wraps = true;

    /// <summary>Makes the lines about equally long, so that no word stands alone below the others. For texts on the left.</summary>
    [Authored] private bool _balances;

    private readonly TextLayout _layout = new();
    private (string Text, TextStyle? Look, Vector2 Room, TextAlign Align) _set;
    private (string Text, TextStyle? Look, float Width) _oneLine;
    private TextStyle? _look, _disabledLook;
    private Shade? _gradient;

    /// <summary>What the player reads.</summary>
    public string Text
    {
        get => _text;
        set => _text = value ?? "";
    }

    public TextLook Style
    {
        get => _style;
        set
        {
            if (_style == value) return;
            _style = value;
            _look = null;
        }
    }

    /// <summary>Height of the type in units.</summary>
    public float FontSize
    {
        get => Look.Size;
        set
        {
            _size = value;
            _look = null;
        }
    }

    public FontWeight Weight
    {
        get => Look.Weight;
        set
        {
            _weight = value;
            _look = null;
        }
    }

    /// <summary>Writing only another alpha keeps two colours that the style may have.</summary>
    public override Colour Colour
    {
        get => _colour ?? Look.Face.Top.ToColour();
        set
        {
            if (value == _colour) return;
            _colour = value;
            _look = null;
        }
    }

    /// <summary>Two colours from top to bottom, in place of the style's.</summary>
    public void SetGradient(Colour upper, Colour lower)
    {
        var gradient = new Shade(Rgba.Of(upper), Rgba.Of(lower));
        if (gradient == _gradient) return;
        (_gradient, _colour, _look) = (gradient, null, null);
    }

    /// <summary>How wide the text is in one line.</summary>
    public float PreferredWidth => GetSize(0);

    internal TextLayout Layout => Set(Look);

    /// <summary>
    /// What the letters take up in the own space, from the top of the first line's capitals to the foot of the last line.
    /// </summary>
    public Area InkArea
    {
        get
        {
            var layout = Layout;
            float room = Rect.Width - layout.Width, spare = Rect.Height - layout.Height;
            float left = Rect.LocalMin.X + (_align == TextAlign.Left ? 0 : _align == TextAlign.Centre ? room / 2 : room);
            float top = Rect.LocalMin.Y + Rect.Height - _upright.Offset(spare), air = layout.LineStep - layout.Baseline(0);
            return new Area(left, top - layout.Height + air, left + layout.Width, top - air);
        }
    }

    private TextStyle Look => _look ??= FindLook();

    public float GetSize(int axis)
    {
        if (axis == 1) return Set(Look).Height;
        if (_oneLine.Text != _text || _oneLine.Look != (object)Look)
            _oneLine = (_text, Look, MathF.Ceiling(PaintBox.Current.Typesetter.Measure(_text, Look).X));
        return _oneLine.Width;
    }

    internal override bool IsClear => _text.Length == 0;

    internal override void Paint(in PaintSpot spot)
    {
        bool disabled = spot.IsGrey && _colour == null && _gradient == null && _style.Colour == null;
        var layout = Set(disabled ? _disabledLook ??= Disabled() : Look);
        float spare = Rect.Height - layout.Height, room = Rect.Width - layout.Width;
        float below = spare - _upright.Offset(spare);
        float left = _wraps || _align == TextAlign.Left ? 0 : _align == TextAlign.Centre ? room / 2 : room;
        spot.Box.Texts.Write(layout, spot.Corner + new Vector2(left, below + layout.Height) * spot.Scale, spot.Scale, spot.Into);
    }

    /// <summary>
    /// Breaks the text for the present width, if anything has changed, and shrinks it until its lines fit a given height.
    /// </summary>
    private TextLayout Set(TextStyle look)
    {
        var room = new Vector2(_wraps ? Rect.Width : float.PositiveInfinity, Rect.IsAuto(1) ? float.PositiveInfinity : Rect.Height);
        if (_set.Text == _text && _set.Look == (object)look && _set.Room == room && _set.Align == _align) return _layout;
        _set = (_text, look, room, _align);
        var typesetter = PaintBox.Current.Typesetter;
        typesetter.Set(_layout, _text, look, room.X, _align);
        for (float size = look.Size - 1; size >= Math.Max(SmallestSize, look.Size * SmallestPart) && Overflows(room); size--)
            typesetter.Set(_layout, _text, look with { Size = size }, room.X, _align);
        if (_balances) typesetter.Balance(_layout, _text, room.X, _align);
        return _layout;
    }

    /// <summary>The air above the first line and below the last may stick out.</summary>
    private bool Overflows(Vector2 room) => room is { X: > 0, Y: > 0 }
        && (_layout.Width > room.X + 1 || (_layout.LineCount > 1 && _layout.Height - 0.3f * _layout.Style.Size > room.Y));

    private TextStyle FindLook()
    {
        _disabledLook = null;
        var box = PaintBox.Current.Look;
        var look = box.Text(_style.Style);
        if (_style.Colour != null) look = look with { Face = box.Colour(_style.Colour) };
        if (_size > 0) look = look with { Size = _size };
        if (_weight is { } weight) look = look with { Weight = weight };
        if (_gradient is { } gradient) return look with { Face = gradient };
        if (_colour is not { } own) return look;
        var colour = Rgba.Of(own);
        var (top, bottom) = look.Face;
        return look with
        {
            Face = colour with { A = top.A } == top ? new Shade(colour, bottom with { A = colour.A }) : colour,
            LineColour = look.LineColour.Faded(own.A)
        };
    }

    private TextStyle Disabled() => Look with { Face = PaintBox.Current.Look.Colour("off-text"), Line = 0 };
}
