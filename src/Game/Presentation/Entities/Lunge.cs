namespace Talvik.Presentation.Entities;

/// <summary>The way of a body that strikes: a step back, then at its target, where it is when the blow lands, and home.</summary>
internal struct Lunge
{
    /// <summary>Seconds after the cast at which the body sets out and turns back. Blows land after 0.3 to 0.35.</summary>
    private const float SetsOut = 0.16f, TurnsBack = 0.4f;

    /// <summary>The step back, as a share of the way.</summary>
    private const float RunUp = 0.3f;

    private Vector3 _way;
    private float _time;

    /// <summary>Where the body is drawn at present, seen from its usual place.</summary>
    public readonly Vector3 Goal => _time < SetsOut ? -_way * RunUp : _way;

    public void Begin(Vector3 way) => (_way, _time) = (way, 0);

    public void Advance(float seconds)
    {
        _time += seconds;
        if (_time >= TurnsBack) _way = Vector3.Zero;
    }
}
