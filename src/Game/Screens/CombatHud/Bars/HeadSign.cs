using Engine.Loop;
using Engine.Ui;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// The place of a bar over a head. In a crowd it steps aside from other faces, and stands higher so that it covers no bar.
/// </summary>
internal sealed class HeadSign(EntityHealthBar bar)
{
    /// <summary>In units: alone, and with the clique of the main target beside the bar.</summary>
    private const float PlainWidth = 68, MainTargetWidth = 90;

    /// <summary>In units: without and with a row of status icons above the bar.</summary>
    private const float PlainHeight = 23, HeightWithIcons = 38;

    /// <summary>In units: the radius of a face, and how far a bar may step aside while its tip is still on its own head.</summary>
    private const float FaceRadius = 10, MostAside = 26;

    /// <summary>How fast it moves to a free place: none may jump when two change places.</summary>
    private const float Pace = 9;

    /// <summary>Of the bar of the foe whom most heroes fight, and of all other foes.</summary>
    private const float MainTargetSize = 1.35f, FoeSize = 1.1f;

    /// <summary>Sizes that nobody can tell apart. Every new one has the whole bar painted anew.</summary>
    private const float SameSize = 0.002f;

    private float _size = 1;

    /// <summary>Where it is going, and how far from <see cref="Place"/> it has come, in pixels.</summary>
    private Vector2 _free, _offset;

    public EntityHealthBar Bar => bar;

    /// <summary>Where it belongs, in pixels.</summary>
    public Vector2 Place { get; set; }

    /// <summary>Where its owner's face is, in pixels.</summary>
    public Vector2 Face { get; set; }

    public bool HasIcons { get; set; }

    public bool IsMainTarget
    {
        get;
        set => bar.IsMainTarget = field = value;
    }

    /// <summary>Pixels for each of the bar's units.</summary>
    private float Scale => _size * GameScreen.Scale;

    /// <summary>In pixels.</summary>
    private float Width => (IsMainTarget ? MainTargetWidth : PlainWidth) * Scale;
    private float Height => (HasIcons ? HeightWithIcons : PlainHeight) * Scale;

    /// <param name="signs">All that are in the picture. They are put in order, the lowest first.</param>
    public static void Spread(List<HeadSign> signs)
    {
        signs.Sort(static (a, b) => a.Place.Y.CompareTo(b.Place.Y));
        for (int i = 0; i < signs.Count; i++)
        {
            var sign = signs[i];
            sign._free = sign.Place;
            for (int above = i + 1; above < signs.Count; above++) sign.StepAsideFrom(signs[above].Face);
            for (int below = 0; below < i; below++) sign.RiseAbove(signs[below]);
            sign.Move();
        }
    }

    private void StepAsideFrom(Vector2 face)
    {
        float radius = FaceRadius * GameScreen.Scale, most = MostAside * GameScreen.Scale;
        float missing = Width / 2 + radius - MathF.Abs(_free.X - face.X);
        if (missing <= 0 || face.Y < _free.Y - radius || face.Y > _free.Y + Height + radius) return;
        _free.X = Math.Clamp(_free.X + MathF.CopySign(missing, Place.X - face.X), Place.X - most, Place.X + most);
        if (missing <= most) return;

        // Where a step aside is not enough it sinks onto its own head, but not onto its own face.
        float lowest = MathF.Min(Place.Y, Face.Y + 1.5f * radius);
        _free.Y = MathF.Max(lowest, MathF.Min(_free.Y, face.Y - radius - Height));
    }

    private void RiseAbove(HeadSign other)
    {
        float top = other._free.Y + other.Height;
        if (MathF.Abs(_free.X - other._free.X) < (Width + other.Width) / 2 && _free.Y < top && _free.Y + Height > other._free.Y)
            _free.Y = top;
    }

    private void Move()
    {
        float share = MathF.Min(1, Pace * GameTime.RealDelta);
        _offset = Vector2.Lerp(_offset, _free - Place, share);
        float size = bar.Owner!.IsPlayer() ? 1 : IsMainTarget ? MainTargetSize : FoeSize;
        _size = MathF.Abs(size - _size) < SameSize ? size : float.Lerp(_size, size, share);
        bar.Transform.LocalScale = new Vector3(_size, _size, 1);
        ((UiRect)bar.Transform).ScreenPosition = Place + _offset;
    }
}
