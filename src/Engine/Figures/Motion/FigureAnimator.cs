using Engine.Animation;

namespace Engine.Figures.Motion;

/// <summary>Animates one figure: its state machine says what to play, the puppet shows it.</summary>
public sealed class FigureAnimator
{
    private const float ClipHurry = 34, SwingPush = 2.6f;
    private const string Swing = "swing";

    private static readonly int BlendX = NameHash.Of("BlendX"), BlendY = NameHash.Of("BlendY");

    private readonly FigureMotion _motion;
    private readonly Puppet _puppet;
    private readonly BonePose[] _wanted, _walk;
    private readonly Action<string> _tell;
    private double _walkTime;

    public FigureAnimator(FigureMotion motion, Random random)
    {
        _motion = motion;
        _puppet = new Puppet(motion.Skeleton, random);
        (_wanted, _walk) = (new BonePose[motion.Skeleton.Count], new BonePose[motion.Skeleton.Count]);
        Array.Fill(_wanted, BonePose.Rest);
        _tell = Tell;
        States = new StateMachine(motion.States, state => Array.IndexOf(motion.States.States, state) is var i && motion.Clips[i]?.Clip is { } clip ? new ClipTiming(clip.Length, clip.Loops) : default);
        States.Entered += state => _puppet.Push(state.Push);
    }

    public StateMachine States { get; }

    /// <summary>In metres a second, as the figure itself sees it: z ahead, x to its right. Tails and cloaks lag behind.</summary>
    public Vector3 Velocity
    {
        get => _puppet.Velocity;
        set => _puppet.Velocity = value;
    }

    /// <summary>What the clips tell when their time has come: swing, hit, release, step, thud.</summary>
    public event Action<string>? Happened;

    public void Advance(float seconds)
    {
        States.Advance(seconds);
        seconds *= States.Speed;
        int state = States.CurrentIndex;
        if (_motion.Clips[state] is { } clip)
        {
            clip.Sample(States.Time, _wanted);
            clip.Tell(States.TimeBefore, States.Time, _tell);
        }
        float walking = _motion.Walks[state] is { } walk ? Walk(walk, seconds) : 0;
        float hurry = States.Current.Hurry;
        _puppet.Follow(_wanted, hurry + (ClipHurry - hurry) * walking, States.Current.LooksAbout && walking < 0.5f, seconds);
    }

    /// <summary>Gives every bone the matrix that takes a point from its place in the resting figure to its place in the world.</summary>
    public void Solve(in Matrix4x4 stand, Span<Matrix4x4> bones) => _puppet.Solve(stand, bones);

    /// <summary>Lays the walk over the stand, the more the faster the figure goes.</summary>
    private float Walk(BoundClip walk, float seconds)
    {
        var way = new Vector2(States.GetFloat(BlendX), States.GetFloat(BlendY));
        float share = MathF.Min(1, way.Length());
        if (share < 0.01f)
        {
            _walkTime = 0;
            return 0;
        }
        double before = _walkTime;
        _walkTime += seconds;
        if (share > 0.5f) walk.Tell(before, _walkTime, _tell);
        walk.Sample(_walkTime, _walk);
        Steer(way / way.Length());
        for (int i = 0; i < _wanted.Length; i++) _wanted[i] = BonePose.Mix(_wanted[i], _walk[i], share);
        return share;
    }

    /// <summary>The clip walks ahead; the feet step to where the figure really goes.</summary>
    private void Steer(Vector2 way)
    {
        foreach (int foot in _motion.Skeleton.Feet)
        {
            var pose = _walk[foot];
            var step = new Vector3(pose.Offset.X * way.Y + pose.Offset.Z * way.X, pose.Offset.Y, pose.Offset.Z * way.Y - pose.Offset.X * way.X);
            _walk[foot] = pose with { Offset = step, Turn = pose.Turn with { X = pose.Turn.X * way.Y } };
        }
    }

    private void Tell(string what)
    {
        if (what == Swing) _puppet.Push(SwingPush);
        Happened?.Invoke(what);
    }
}
