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

    /// <summary>The share of its usual time in which it moves while one of its targets is out of the picture.</summary>
    private const float Hurry = 0.4f;

    /// <summary>How much longer than its other moves it takes to look at everything from another height.</summary>
    private const float Rise = 2;

    public int Priority;

    /// <summary>How far the camera looks down, in degrees. It rises and sinks softly.</summary>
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

    /// <summary>Metres above its place at which the camera looks when nothing else counts.</summary>
    public float MomentLift;

    /// <summary>Targets may be out of the picture while it leans towards the moment.</summary>
    public bool IsMomentAlone;

    /// <summary>Whoever else has part in such a moment, and stays in the picture.</summary>
    public List<CameraTarget> MomentTargets = [];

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

    /// <summary>
    /// The share of the picture at its left and at its right edge that stays free: bodies reach out over the place that they stand on.
    /// </summary>
    public float Hem;

    /// <summary>Makes the view orthographic, showing this many metres from bottom to top.</summary>
    public float? OrthographicHeight;

    /// <summary>Seconds in which it makes up most of its way; 0 follows at once.</summary>
    public float Damping = 0.35f;

    /// <summary>Stops on its way for as long as this is set.</summary>
    public bool IsHeld;

    /// <summary>
    /// Once all targets are in the picture it stands still, until one leaves it or much less room would do: whoever looks away finds
    /// everybody where they were.
    /// </summary>
    public bool IsSteady;

    /// <summary>Seconds in which it takes over from another virtual camera.</summary>
    public float Blend = 0.6f;

    /// <summary>Films a stage out of sight of the rest, so the next virtual camera takes over without a flight.</summary>
    public bool StandsApart;

    /// <summary>How far the camera trembles, in degrees.</summary>
    public float Noise;

    public List<CameraTarget> Targets = [];

    [Inject] private readonly CameraSteps _steps = null!;

    private readonly Framing _framing = new();
    private readonly SteadyPicture _steady;
    private Vector3 _middle;
    private float _view, _pitch;
    private Vector2 _shift;
    private bool _settled;

    public VirtualCamera() => _steady = new SteadyPicture(_framing);

    /// <summary>Seconds of the present frame in which it moves.</summary>
    private float Passed => IsHeld ? 0 : GameTime.RealDelta;

    private Transform? LeansOn => MomentShare > 0 && Moment is { Object.IsDestroyed: false } ? Moment : null;

    /// <summary>Goes to where it belongs without easing.</summary>
    public void Settle()
    {
        _settled = false;
        _steady.Forget();
    }

    protected internal override void OnEnabled()
    {
        Settle();
        _steps.Add(this);
    }

    protected internal override void OnDisabled() => _steps.Remove(this);

    /// <param name="heightShown">The share of the picture's height that a very wide window leaves of it.</param>
    internal CameraPose Step(float aspect, float heightShown)
    {
        _pitch = float.Lerp(_pitch, Pitch, Share(Passed / (Damping * Rise)));
        var (middle, rotation) = (Middle(), Angles.ToRotation(new Vector3(_pitch, Yaw + Orbit, 0)));
        _middle = Vector3.Lerp(_middle, middle, Share(Passed / Damping));
        var eye = _middle - Vector3.Transform(Vector3.UnitZ, rotation) * Distance;
        var (view, shift) = Frame(eye, rotation, aspect, heightShown);
        bool seesAll = _framing.IsEmpty || _framing.ViewFrom(_shift) <= CameraView.HalfHeightOf(_view);
        float share = Share(Passed / (seesAll ? Damping : Damping * Hurry));
        _view = float.Lerp(_view, view, share);
        _shift = Vector2.Lerp(_shift, shift, share);
        _settled = true;
        return new CameraPose(eye + Vector3.Transform(new Vector3(_shift, 0), rotation), rotation * Tremble(), _view,
            OrthographicHeight);

        float Share(float time) => _settled && Damping > 0 ? 1 - MathF.Exp(-3 * time) : 1;
    }

    private Vector3 Middle() =>
        (Follow is { Object.IsDestroyed: false } ? Follow.Position : CameraTarget.MiddleOf(Targets) ?? Transform.Position) + Offset;

    /// <summary>Finds the narrowest view that shows all targets, moved aside for them as little as possible.</summary>
    /// <returns>The view in degrees, and the way in metres.</returns>
    private (float View, Vector2 Shift) Frame(Vector3 eye, Quaternion rotation, float aspect, float heightShown)
    {
        bool isAlone = IsMomentAlone && LeansOn != null;
        float side = (1 - 2 * Hem) * aspect;
        _framing.Begin(
            new Vector2(side, (1 - 2 * CoveredAbove) * heightShown), new Vector2(side, (1 - 2 * CoveredBelow) * heightShown),
            farthest: isAlone ? Distance : MostShift * Distance);
        AddTargets(isAlone ? MomentTargets : Targets, eye, rotation);
        if (isAlone) return LookAt(LeansOn!, eye, rotation);
        if (_framing.IsEmpty) return (FieldOfView, Vector2.Zero);

        float usual = CameraView.HalfHeightOf(FieldOfView), widest = MathF.Max(usual, CameraView.HalfHeightOf(WidestView));
        float narrowest = _framing.NarrowestView(usual, widest);
        var inside = new Vector2(aspect, 1) * narrowest * (1 - 2 * Margin);
        var shift = _framing.Nearest(_framing.Nearest(Vector2.Zero, inside, inside), narrowest);
        if (IsSteady) (narrowest, shift) = _steady.Keep(narrowest, Distance, Passed);
        else _steady.Forget();
        if (LeansOn is { } moment)
        {
            var seen = Seen(moment, eye, rotation);
            shift = _framing.Nearest(Vector2.Lerp(shift, new Vector2(seen.X, seen.Y), MomentShare), narrowest);
            narrowest *= 1 - ClosestMoment * MomentShare;
        }
        float view = Math.Clamp(_framing.ViewFrom(shift), narrowest, widest); // wider where it may not move far enough aside
        return (CameraView.FieldOfViewFor(view), shift);
    }

    private (float View, Vector2 Shift) LookAt(Transform moment, Vector3 eye, Quaternion rotation)
    {
        var seen = Seen(moment, eye, rotation, MomentLift);
        var (view, shift) = (CameraView.HalfHeightOf(FieldOfView) * (1 - ClosestMoment * MomentShare), new Vector2(seen.X, seen.Y));
        if (!_framing.IsEmpty)
        {
            view = _framing.NarrowestView(view, MathF.Max(view, CameraView.HalfHeightOf(WidestView)));
            shift = _framing.Nearest(shift, view);
        }
        return (CameraView.FieldOfViewFor(view), shift);
    }

    private Vector3 Seen(Transform moment, Vector3 eye, Quaternion rotation, float lift = 0) =>
        Vector3.Transform(moment.Position + Offset with { Z = 0 } + lift * Vector3.UnitY - eye, Quaternion.Conjugate(rotation));

    private void AddTargets(List<CameraTarget> targets, Vector3 eye, Quaternion rotation)
    {
        var back = Quaternion.Conjugate(rotation);
        var ahead = Vector3.Transform(Vector3.UnitZ, Angles.ToRotation(new Vector3(0, Yaw + Orbit, 0))); // on the floor
        foreach (var target in targets)
        {
            if (target.Place is not { Object.IsDestroyed: false } place) continue;
            Add(place.Position, target.Radius);
            if (target.Radius > 0) // the near edge of a disc is seen larger than the far one
            {
                Add(place.Position - target.Radius * ahead, 0);
                Add(place.Position + target.Radius * ahead, 0);
            }
            if (target.Height > 0) Add(place.Position + new Vector3(0, target.Height, 0), 0);
        }

        void Add(Vector3 point, float aside) => _framing.Add(Vector3.Transform(point - eye, back), new Vector2(aside, 0));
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
