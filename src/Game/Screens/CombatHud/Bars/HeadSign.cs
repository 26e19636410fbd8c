using Engine.Loop;
using Engine.Ui;

namespace Talvik.Screens.CombatHud;

/// <summary>The place of a bar over a head. In a crowd it stands higher so that it covers no bar, or aside if there is no room above.</summary>
internal sealed class HeadSign(EntityHealthBar bar)
{
    /// <summary>In units: a bar, and one with the clique of its owner beside it.</summary>
    private const float Width = 68, WidthWithClique = 90;

    /// <summary>In units: a bar without its tip, with it, and with a row of status icons above.</summary>
    private const float LineHeight = 18, Height = 23, HeightWithIcons = 58;

    /// <summary>How fast it moves to a free place: none may jump when two change places.</summary>
    private const float Pace = 9;

    /// <summary>Of the bar of a foe who winds up a great blow, and of a line.</summary>
    private const float FoeSize = 1.35f, LineSize = 0.65f;

    /// <summary>How much is seen of a line while somebody else winds up a great blow.</summary>
    private const float Faded = 0.4f;

    /// <summary>Sizes that nobody can tell apart. Every new one has the whole bar painted anew.</summary>
    private const float SameSize = 0.002f;

    private float _size = LineSize;

    /// <summary>Where it is going, and how far from <see cref="Place"/> it has come, in pixels.</summary>
    private Vector2 _free, _offset;

    public EntityHealthBar Bar => bar;

    /// <summary>Where it belongs, in pixels.</summary>
    public Vector2 Place { get; set; }

    public bool HasIcons { get; set; }

    /// <summary>Real seconds for which it is still seen after its owner has fallen.</summary>
    public float Rest { get; set; } = 0.8f;

    /// <summary>The player has to look at somebody else.</summary>
    public bool StepsBack { get; set; }

    private bool IsFoe => !bar.Owner!.IsPlayer();

    /// <summary>Pixels for each of the bar's units.</summary>
    private float Scale => _size * GameScreen.Scale;

    /// <param name="signs">All that are in the picture. They are put in order, the lowest first.</param>
    /// <param name="highest">Where the place of one may be at most, in pixels.</param>
    public static void Spread(List<HeadSign> signs, float highest)
    {
        signs.Sort(static (a, b) => a.Place.Y.CompareTo(b.Place.Y));
        for (int i = 0; i < signs.Count; i++)
        {
            signs[i]._free = signs[i].Place;
            for (int below = 0; below < i; below++) signs[i].MakeWay(signs[below], highest);
            signs[i].Move();
        }
    }

    private void MakeWay(HeadSign other, float highest)
    {
        var (size, others) = (SizeOf(this), SizeOf(other));
        float top = other._free.Y + others.Y;
        float aside = (size.X + others.X) / 2;
        if (MathF.Abs(_free.X - other._free.X) >= aside || _free.Y >= top || _free.Y + size.Y <= other._free.Y) return;
        if (top <= highest) _free.Y = top;
        else _free.X = other._free.X + (_free.X < other._free.X ? -aside : aside);

        // In pixels.
        static Vector2 SizeOf(HeadSign sign) => sign.Scale * new Vector2(sign is { IsFoe: true, Bar.IsWhole: true } ? WidthWithClique : Width,
            sign.HasIcons ? HeightWithIcons : sign.Bar.IsWhole ? Height : LineHeight);
    }

    private void Move()
    {
        float share = MathF.Min(1, Pace * GameTime.RealDelta);
        _offset = Vector2.Lerp(_offset, _free - Place, share);
        float size = !bar.IsWhole ? LineSize : IsFoe && StepsBack ? FoeSize : 1;
        _size = MathF.Abs(size - _size) < SameSize ? size : float.Lerp(_size, size, share);
        bar.Transform.LocalScale = new Vector3(_size, _size, 1);
        bar.Opacity = StepsBack && !bar.IsWhole ? Faded : 1;
        ((UiRect)bar.Transform).ScreenPosition = Place + _offset;
    }
}
