using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;

namespace Engine.Cameras;

/// <summary>
/// A way to look at the world. It stands behind and above the middle of its targets, follows them softly and widens the view until all
/// are in the picture. Without targets it looks at its own object. The active one with the highest priority has the main camera.
/// </summary>
public sealed class VirtualCamera : Behaviour
{
    /// <summary>The share of the view that is cut away when the camera leans wholly towards a moment, if everybody still fits.</summary>
    private const float ClosestMoment = 0.6f;

    public int Priority;

    /// <summary>How far the camera looks down, in degrees.</summary>
    public float Pitch = 37.5f;
    public float Yaw;

    /// <summary>Degrees by which the player has turned it.</summary>
    public float Orbit;
    public float Distance = 13.1f;

    /// <summary>Looks at this instead of the middle of its targets, which stay in the picture all the same.</summary>
    public Transform? Follow;

    /// <summary>Leans towards this for a great moment, and by how much, from 0 to 1. Targets stay in the picture.</summary>
    public Transform? Moment;
    public float MomentShare;

    /// <summary>Added to the point that the camera looks at.</summary>
    public Vector3 Offset;

    /// <summary>Degrees between the lower and the upper edge, as long as all targets fit.</summary>
    public float FieldOfView = 33;
    public float WidestView = 33;

    /// <summary>The farthest that the camera moves sideways to keep its targets in the picture, as a share of its distance.</summary>
    public float MostShift = 0.08f;

    /// <summary>The share of the picture at its left and right edge out of which targets are kept where there is room.</summary>
    public float Margin;

    /// <summary>Shares of the picture that lie under the interface: targets keep out of them.</summary>
    public float CoveredBelow;
    public float CoveredAbove;

    /// <summary>Makes the view orthographic, showing this many metres from bottom to top.</summary>
    public float? OrthographicHeight;

    /// <summary>Seconds in which it makes up most of its way; 0 follows at once.</summary>
    public float Damping = 0.35f;

    /// <summary>Stops on its way for as long as this is set.</summary>
    public bool IsHeld;

    /// <summary>Seconds in which it takes over from another virtual camera.</summary>
    public float Blend = 0.6f;

    /// <summary>Films a stage out of sight of the rest, so the next virtual camera takes over without a flight.</summary>
    public bool StandsApart;

    /// <summary>How far the camera trembles, in degrees.</summary>
    public float Noise;

    public List<CameraTarget> Targets = [];

    [Inject] private readonly CameraSteps _steps = null!;

    private readonly List<(Vector2 Low, Vector2 High, float Distance)> _parts = [];
    private Vector3 _middle;
    private float _view;
    private Vector2 _shift;
    private bool _settled;

    /// <summary>Goes to where it belongs without easing.</summary>
    public void Settle() => _settled = false;

    protected internal override void OnEnabled()
    {
        _settled = false;
        _steps.Add(this);
    }

    protected internal override void OnDisabled() => _steps.Remove(this);

    /// <param name="heightShown">The share of the picture's height that a very wide window leaves of it.</param>
    internal CameraPose Step(float aspect, float heightShown)
    {
        var (middle, rotation) = (Middle(), Angles.ToRotation(new Vector3(Pitch, Yaw + Orbit, 0)));
        float passed = IsHeld ? 0 : GameTime.RealDelta;
        float share = _settled && Damping > 0 ? 1 - MathF.Exp(-3 * passed / Damping) : 1;
        _middle = Vector3.Lerp(_middle, middle, share);
        var eye = _middle - Vector3.Transform(Vector3.UnitZ, rotation) * Distance;
        var (view, shift) = Frame(eye, rotation, aspect, heightShown);
        _view = float.Lerp(_view, view, share);
        _shift = Vector2.Lerp(_shift, shift, share);
        _settled = true;
        return new CameraPose(eye + Vector3.Transform(new Vector3(_shift, 0), rotation), rotation * Tremble(), _view,
            OrthographicHeight);
    }

    private Transform? LeansOn => MomentShare > 0 && Moment is { Object.IsDestroyed: false } ? Moment : null;

    private Vector3 Middle()
    {
        if (Follow is { Object.IsDestroyed: false }) return Follow.Position + Offset;
        var (sum, weight) = (Vector3.Zero, 0f);
        foreach (var target in Targets)
        {
            if (target.Place is not { Object.IsDestroyed: false } place) continue;
            sum += place.Position * target.Weight;
            weight += target.Weight;
        }
        return (weight > 0 ? sum / weight : Transform.Position) + Offset;
    }

    /// <summary>Finds the narrowest view that shows all targets, moved aside for them as little as possible.</summary>
    /// <returns>The view in degrees, and the way in metres.</returns>
    private (float View, Vector2 Shift) Frame(Vector3 eye, Quaternion rotation, float aspect, float heightShown)
    {
        FindParts(eye, rotation);
        if (_parts.Count == 0) return (FieldOfView, Vector2.Zero);
        var upper = new Vector2(aspect, (1 - 2 * CoveredAbove) * heightShown);
        var lower = new Vector2(aspect, (1 - 2 * CoveredBelow) * heightShown);
        float narrowest = CameraView.HalfHeightOf(FieldOfView), half = MathF.Max(narrowest, CameraView.HalfHeightOf(WidestView));
        for (float step = (half - narrowest) / 2; step > 0.0005f; step /= 2)
            half -= Fits(half - step) ? step : 0;
        if (Fits(narrowest)) half = narrowest;

        var (from, to) = Room(upper * half, lower * half);
        var (wishFrom, wishTo) = Room(new Vector2(aspect, 1) * half * (1 - 2 * Margin), new Vector2(aspect, 1) * half * (1 - 2 * Margin));
        var shift = Nearest(new Vector2(Near(wishFrom.X, wishTo.X, 0), Near(wishFrom.Y, wishTo.Y, 0)));
        if (LeansOn is { } moment)
        {
            var seen = Vector3.Transform(moment.Position + Offset with { Z = 0 } - eye, Quaternion.Conjugate(rotation));
            shift = Nearest(Vector2.Lerp(shift, new Vector2(seen.X, seen.Y), MomentShare));
            half = Math.Clamp(HalfFrom(shift), half * (1 - ClosestMoment * MomentShare), half);
        }
        return (2 * float.RadiansToDegrees(MathF.Atan(half)), shift);

        bool Fits(float half)
        {
            var (from, to) = Room(upper * half, lower * half);
            return from.X <= to.X && from.Y <= to.Y;
        }

        Vector2 Nearest(Vector2 wish)
        {
            var most = new Vector2(MostShift * Distance);
            return Vector2.Clamp(new Vector2(Near(from.X, to.X, wish.X), Near(from.Y, to.Y, wish.Y)), -most, most);
        }

        float HalfFrom(Vector2 shift)
        {
            float half = 0;
            foreach (var (low, high, distance) in _parts)
            {
                var needed = Vector2.Max((high - shift) / upper, (shift - low) / lower) / distance;
                half = MathF.Max(half, MathF.Max(needed.X, needed.Y));
            }
            return half;
        }

        static float Near(float from, float to, float wish) => from > to ? (from + to) / 2 : Math.Clamp(wish, from, to);
    }

    /// <summary>Notes what has to be in the picture as the eye sees it: boxes in metres, and how far away they are.</summary>
    private void FindParts(Vector3 eye, Quaternion rotation)
    {
        _parts.Clear();
        var back = Quaternion.Conjugate(rotation);
        float flat = MathF.Abs(Vector3.Transform(Vector3.UnitZ, rotation).Y); // how much of a circle's depth on the floor is seen
        foreach (var target in Targets)
        {
            if (target.Place is not { Object.IsDestroyed: false } place) continue;
            Add(place.Position, target.Radius);
            if (target.Height > 0) Add(place.Position + new Vector3(0, target.Height, 0), 0);
        }

        void Add(Vector3 point, float radius)
        {
            var seen = Vector3.Transform(point - eye, back);
            var (at, reach) = (new Vector2(seen.X, seen.Y), new Vector2(radius, radius * flat));
            if (seen.Z >= 0.1f) _parts.Add((at - reach, at + reach, seen.Z));
        }
    }

    /// <summary>Between which places the eye may stand so that everything lies within these shares of its distance.</summary>
    private (Vector2 From, Vector2 To) Room(Vector2 upper, Vector2 lower)
    {
        var (from, to) = (new Vector2(float.MinValue), new Vector2(float.MaxValue));
        foreach (var (low, high, distance) in _parts)
            (from, to) = (Vector2.Max(from, high - upper * distance), Vector2.Min(to, low + lower * distance));
        return (from, to);
    }

    private Quaternion Tremble()
    {
        if (Noise == 0) return Quaternion.Identity;
        float time = (float)(GameTime.Seconds % 1000); // it stands still while the game does
        return Angles.ToRotation(Noise * new Vector3(Wave(time, 0), Wave(time, 5), 0.4f * Wave(time, 9)));
    }

    private static float Wave(float time, float shift) =>
        (MathF.Sin(time * 31 + shift) + MathF.Sin(time * 47 + shift * 2) + MathF.Sin(time * 13 + shift * 3)) / 3;
}
