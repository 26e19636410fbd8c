namespace Engine.Figures.Motion;

/// <summary>
/// The pose in which one figure is seen. It hurries after the wanted pose, which blends every clip into every other,
/// and adds what nobody poses: squash, tipping over, blinking, a look aside, and tails and cloaks that lag behind.
/// </summary>
public sealed class Puppet(Skeleton skeleton, Random random)
{
    private const float EyesClosed = 0.12f, BlinkSeconds = 0.12f, LookHurry = 6, MetresToLag = 9;

    private readonly BonePose[] _shown = new BonePose[skeleton.Count], _drawn = new BonePose[skeleton.Count];
    private Spring _squash = new(260, 17), _tip = new(200, 15), _lag = new(120, 9);
    private Vector3 _look, _lookWanted;
    private float _untilBlink = 2.5f, _untilLook = 1;
    private bool _begun;

    /// <summary>In metres a second, as the figure itself sees it: z ahead, x to its right.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>Squashes the figure for a moment, or stretches it if the speed is positive.</summary>
    public void Push(float speed) => _squash.Push(new Vector3(speed));

    /// <summary>Tips the figure over for a moment, its head most of all.</summary>
    /// <param name="speed">In degrees a second, towards a direction that the figure sees as z ahead and x to its right.</param>
    public void Tip(Vector3 speed) => _tip.Push(speed);

    /// <param name="shaken">Seconds for which squash and tip go on.</param>
    public void Follow(ReadOnlySpan<BonePose> wanted, float hurry, bool looksAbout, float seconds, float shaken)
    {
        float share = _begun ? 1 - MathF.Exp(-hurry * seconds) : 1;
        _begun = true;
        for (int i = 0; i < _shown.Length; i++) _shown[i] = BonePose.Mix(_shown[i], wanted[i], share);
        _squash.Advance(shaken);
        _tip.Advance(shaken);
        if (skeleton.Lagging.Length > 0) _lag.Advance(seconds, -Velocity * MetresToLag);
        Blink(seconds);
        LookAbout(looksAbout, seconds);
    }

    public void Solve(in Matrix4x4 stand, Span<Matrix4x4> bones)
    {
        _shown.CopyTo(_drawn);
        float height = Math.Clamp(1 + _squash.Value.Y, 0.7f, 1.35f), width = 1 / MathF.Sqrt(height); // the volume stays the same
        var tip = new Vector3(_tip.Value.Z, 0, -_tip.Value.X);
        _drawn[0] = _drawn[0] with { Turn = _drawn[0].Turn + tip, Scale = _drawn[0].Scale * new Vector3(width, height, width) };
        if (skeleton.Head >= 0) _drawn[skeleton.Head] = _drawn[skeleton.Head] with { Turn = _drawn[skeleton.Head].Turn + _look + tip };
        if (skeleton.Eyes >= 0 && _untilBlink < 0)
        {
            var eyes = _drawn[skeleton.Eyes];
            _drawn[skeleton.Eyes] = eyes with { Scale = eyes.Scale with { Y = MathF.Min(eyes.Scale.Y, EyesClosed) } };
        }
        foreach (int bone in skeleton.Lagging)
            _drawn[bone] = _drawn[bone] with { Turn = _drawn[bone].Turn + new Vector3(_lag.Value.Z, 0, -_lag.Value.X) };
        skeleton.Solve(_drawn, stand, bones);
    }

    private void Blink(float seconds)
    {
        _untilBlink -= seconds;
        if (_untilBlink < -BlinkSeconds) _untilBlink = Between(2.5f, 4.5f);
    }

    private void LookAbout(bool allowed, float seconds)
    {
        _untilLook -= seconds;
        if (!allowed) _lookWanted = Vector3.Zero;
        else if (_untilLook < 0)
        {
            _untilLook = Between(1.2f, 4);
            _lookWanted = random.Next(3) == 0 ? Vector3.Zero : new Vector3(Between(-5, 7), Between(-26, 26), Between(-3, 3));
        }
        _look += (_lookWanted - _look) * (1 - MathF.Exp(-LookHurry * seconds));
    }

    private float Between(float low, float high) => low + (high - low) * random.NextSingle();
}
