using Engine.Injection;
using Engine.Loop;
using Engine.Objects;

namespace Engine.Cameras;

/// <summary>
/// A way to look at the world. It stands behind and above the middle of its targets, follows them softly and widens the view until all
/// are in the picture. Without targets it looks at its own object. The active rig with the highest priority has the main camera.
/// </summary>
public sealed class CameraRig : Behaviour
{
    public int Priority;

    /// <summary>Degrees; positive looks down.</summary>
    public float Pitch = 37.5f;
    public float Yaw;
    public float Distance = 13.1f;

    /// <summary>Added to the middle of the targets.</summary>
    public Vector3 Offset;

    /// <summary>Degrees between the lower and the upper edge, as long as all targets fit.</summary>
    public float FieldOfView = 33;
    public float WidestView = 33;

    /// <summary>With a value things keep their size at any distance: so many metres are seen from below to above.</summary>
    public float? OrthographicHeight;

    /// <summary>Seconds in which it makes up most of its way; 0 follows at once.</summary>
    public float Damping = 0.35f;

    /// <summary>Seconds in which it takes over from another rig.</summary>
    public float Blend = 0.6f;

    /// <summary>Degrees by which it trembles.</summary>
    public float Noise;

    public List<CameraTarget> Targets = [];

    [Inject] private readonly CameraSteps _steps = null!;

    private Vector3 _middle;
    private float _view;
    private bool _settled;

    /// <summary>Goes to where it belongs without easing.</summary>
    public void Settle() => _settled = false;

    protected internal override void OnEnabled()
    {
        _settled = false;
        _steps.Add(this);
    }

    protected internal override void OnDisabled() => _steps.Remove(this);

    internal CameraPose Step(float aspect)
    {
        var (middle, rotation) = (Middle(), Angles.ToRotation(new Vector3(Pitch, Yaw, 0)));
        float share = _settled && Damping > 0 ? 1 - MathF.Exp(-3 * GameTime.RealDelta / Damping) : 1;
        _middle = Vector3.Lerp(_middle, middle, share);
        var eye = _middle - Vector3.Transform(Vector3.UnitZ, rotation) * Distance;
        _view = float.Lerp(_view, FittingView(eye, rotation, aspect), share);
        _settled = true;
        return new CameraPose(eye, rotation * Tremble(), _view, OrthographicHeight);
    }

    private Vector3 Middle()
    {
        var (sum, weight) = (Vector3.Zero, 0f);
        foreach (var target in Targets)
        {
            if (target.Place is not { Object.IsDestroyed: false } place) continue;
            sum += place.Position * target.Weight;
            weight += target.Weight;
        }
        return (weight > 0 ? sum / weight : Transform.Position) + Offset;
    }

    private float FittingView(Vector3 eye, Quaternion rotation, float aspect)
    {
        float tangent = 0;
        var back = Quaternion.Conjugate(rotation);
        foreach (var target in Targets)
        {
            if (target.Place is not { Object.IsDestroyed: false } place) continue;
            var seen = Vector3.Transform(place.Position - eye, back);
            if (seen.Z < 0.1f) continue;
            tangent = MathF.Max(tangent, MathF.Max((MathF.Abs(seen.X) + target.Radius) / aspect, MathF.Abs(seen.Y) + target.Radius) / seen.Z);
        }
        return Math.Clamp(MathF.Atan(tangent) * 360 / MathF.PI, FieldOfView, MathF.Max(FieldOfView, WidestView));
    }

    private Quaternion Tremble()
    {
        if (Noise == 0) return Quaternion.Identity;
        float time = (float)(GameTime.RealSeconds % 1000);
        return Angles.ToRotation(Noise * new Vector3(Wave(time, 0), Wave(time, 5), 0.4f * Wave(time, 9)));
    }

    private static float Wave(float time, float shift) => (MathF.Sin(time * 31 + shift) + MathF.Sin(time * 47 + shift * 2) + MathF.Sin(time * 13 + shift * 3)) / 3;
}
