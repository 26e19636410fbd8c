using Engine.Animation;
using Engine.Content;
using Engine.Figures.Motion;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;

namespace Engine.Figures;

/// <summary>Moves the model of its object, or the first one below, through the states that the game asks for.</summary>
public sealed class Animator : Behaviour
{
    private const float Fastest = 12; // whoever moves faster was put elsewhere

    /// <summary>Keeps animating while the game is paused.</summary>
    public bool InRealTime;

    /// <summary>The state in which the figure begins each time that it is shown, instead of its usual one.</summary>
    [Authored(Names = NameKind.Animation)] private string? _firstState;

    [Inject] private readonly FigureSteps _steps = null!;
    [Inject] private readonly MoveBook _moves = null!;

    private Model? _model;
    private FigureAnimator? _figure;
    private string _name = "";
    private Vector3 _place;
    private float _held;

    /// <summary>What is played, and the parameters that steer it.</summary>
    public StateMachine States => Figure.States;

    /// <summary>0 freezes the figure.</summary>
    public float Speed { get => States.Speed; set => States.Speed = value; }

    /// <summary>What the clips tell when their time has come: swing, hit, release, step, thud.</summary>
    public event Action<string>? Happened;

    /// <summary>Sets how strongly an animation layer shows, from 0 to 1. Figures have only layer 0.</summary>
    public void SetLayerWeight(int layer, float weight)
    {
        if (layer == 0) Figure.Weight = Math.Clamp(weight, 0, 1);
    }

    /// <summary>Stops the figure for a moment, in the middle of whatever it does.</summary>
    public void Hold(float seconds) => _held = MathF.Max(_held, seconds);

    /// <summary>Moves the figure on by hand.</summary>
    public void Advance(float seconds) => Figure.Advance(seconds);

    /// <summary>Squashes the figure for a moment, or stretches it if the speed is positive: blows do so at -6.</summary>
    public void Push(float speed) => Figure.Push(speed);

    /// <inheritdoc cref="Puppet.Tip"/>
    public void Tip(Vector3 speed) => Figure.Tip(speed);

    protected internal override void OnEnabled()
    {
        _steps.Add(this);
        _place = Transform.Position;
        var figure = Figure;
        if (_firstState != null) figure.States.Play(_firstState);
    }

    /// <summary>A figure that is shown again begins anew.</summary>
    protected internal override void OnDisabled()
    {
        _steps.Remove(this);
        if (!Object.ActiveInScene) States.Reset();
    }

    protected internal override void OnDestroyed()
    {
        if (_model != null) _model.Animator = null;
    }

    internal void Step()
    {
        float seconds = InRealTime ? GameTime.RealDelta : GameTime.Delta;
        var figure = Figure;
        if (seconds > 0) figure.Velocity = Velocity(seconds);
        figure.Advance(MathF.Max(0, seconds - _held));
        _held = MathF.Max(0, _held - seconds);
    }

    internal void Show(PackedFigure figure) => Figure.Show(_moves.Bind(figure));

    internal void Pose(in Matrix4x4 stand, Span<Matrix4x4> bones) => Figure.Solve(stand, bones);

    /// <summary>Made anew when the model becomes somebody else.</summary>
    private FigureAnimator Figure
    {
        get
        {
            if (_model is null or { IsDestroyed: true } && Object.GetBelow<Model>(withInactive: true) is { } model)
                (_model = model).Animator = this;
            string name = _model?.Figure ?? "";
            if (_figure != null && name == _name) return _figure;
            _name = name;
            _figure = new FigureAnimator(_moves.Find(name), new Random(Object.Id));
            _figure.Happened += what => Happened?.Invoke(what);
            if (_model?.Picture is { } picture) Show(picture.Figure);
            return _figure;
        }
    }

    /// <summary>The figure's velocity in its own space.</summary>
    private Vector3 Velocity(float seconds)
    {
        var way = Transform.Position - _place;
        _place = Transform.Position;
        if (way == Vector3.Zero || way.Length() > Fastest * seconds) return Vector3.Zero;
        return Transform.DirectionToLocal(way) / (seconds * Transform.WorldScale);
    }
}
