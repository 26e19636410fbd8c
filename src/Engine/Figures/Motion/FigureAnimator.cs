using Engine.Animation;

namespace Engine.Figures.Motion;

/// <summary>
/// Animates one figure: its state machine says what to play, the puppet shows it. Before there is a puppet all goes on unseen.
/// </summary>
public sealed class FigureAnimator
{
    private const float ClipHurry = 34, SwingPush = 2.6f;
    private const string Swing = "swing";

    /// <summary>
    /// Metres a second at which the feet of the walking clips stand still on the ground, and how far the clips may be hurried or slowed to
    /// fit.
    /// </summary>
    private const float StrideSpeed = 1.43f, SlowestPace = 0.6f, FastestPace = 2.4f;

    private static readonly int BlendX = NameHash.Of("BlendX"), BlendY = NameHash.Of("BlendY");

    private readonly FigureMoves _moves;
    private readonly Random _random;
    private readonly Action<string> _tell;
    private Puppet? _puppet;
    private PoseMixer? _mixer;
    private double _walkTime;

    public FigureAnimator(FigureMoves moves, Random random)
    {
        (_moves, _random, _tell) = (moves, random, Tell);
        States = new StateMachine(moves.States, moves.Timings);
        States.Entered += state => _puppet?.Push(state.Push);
    }

    public StateMachine States { get; }

    /// <summary>How strongly the animation shows: 1 fully, 0 leaves the figure in its rest pose.</summary>
    public float Weight { get; set; } = 1;

    /// <summary>In metres a second, as the figure itself sees it: z ahead, x to its right. Tails and cloaks lag behind.</summary>
    public Vector3 Velocity { get; set; }

    /// <summary>What the clips tell when their time has come: swing, hit, release, step, thud.</summary>
    public event Action<string>? Happened;

    /// <summary>From now on the figure can be seen.</summary>
    public void Show(BoundMoves moves)
    {
        (_puppet, _mixer) = (new Puppet(moves.Skeleton, _random), new PoseMixer(moves));
        Pose(0, 0);
    }

    public void Advance(float seconds)
    {
        States.Advance(seconds);
        _moves.Clips[States.CurrentIndex]?.Tell(States.TimeBefore, States.Time, _tell);
        Walk(seconds * States.Speed * Pace);
        Pose(seconds * States.Speed, seconds);
    }

    /// <summary>Squashes the figure for a moment, or stretches it if the speed is positive.</summary>
    public void Push(float speed) => _puppet?.Push(speed);

    /// <inheritdoc cref="Puppet.Tip"/>
    public void Tip(Vector3 speed) => _puppet?.Tip(speed);

    /// <summary>Gives every bone the matrix that takes a point from its place in the resting figure to its place in the world.</summary>
    public void Solve(in Matrix4x4 stand, Span<Matrix4x4> bones) => _puppet?.Solve(stand, bones);

    private Vector2 Way => _moves.Walks[States.CurrentIndex] == null ? Vector2.Zero : new(States.GetFloat(BlendX), States.GetFloat(BlendY));

    private float Pace
    {
        get
        {
            float speed = new Vector2(Velocity.X, Velocity.Z).Length();
            return speed < 0.1f ? 1 : Math.Clamp(speed / StrideSpeed, SlowestPace, FastestPace);
        }
    }

    private void Walk(float seconds)
    {
        float speed = Way.Length();
        double before = _walkTime;
        _walkTime = speed == 0 ? 0 : _walkTime + seconds;
        if (speed > 0.5f) _moves.Walks[States.CurrentIndex]!.Tell(before, _walkTime, _tell);
    }

    /// <param name="seconds">At the figure's own pace.</param>
    /// <param name="shaken">Blows shake it at once, however slow it is.</param>
    private void Pose(float seconds, float shaken)
    {
        if (_puppet == null) return;
        var state = States.Current;
        var way = Way;
        float walking = MathF.Min(1, way.Length());
        var wanted = _mixer!.Mix(States.CurrentIndex, States.Time, _walkTime, way, Weight);
        _puppet.Velocity = Velocity;
        _puppet.Follow(wanted, state.Hurry + (ClipHurry - state.Hurry) * walking, state.LooksAbout && walking == 0, seconds, shaken);
    }

    private void Tell(string what)
    {
        if (what == Swing) _puppet?.Push(SwingPush);
        Happened?.Invoke(what);
    }
}
