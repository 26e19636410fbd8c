namespace Engine.Navigation;

/// <summary>A walker among others, during a step of the crowd.</summary>
internal sealed class CrowdMember(Walker walker)
{
    private const float Arrived = 0.01f;

    /// <summary>Seconds without progress before it begins to squeeze through, and until it minds nobody any more.</summary>
    private const float Patience = 1f, Despair = 2f;

    /// <summary>Metres per second that bodies which were put into one another may drift apart.</summary>
    private const float DriftSpeed = 1;

    private const float LeastSecondsBetweenSearches = 0.2f;

    /// <summary>Seconds for which a walker keeps to a detour. Finding one is the dearest part of a step in a crowd.</summary>
    private const float DetourSeconds = 0.09f;

    private Vector2 _start, _push;

    /// <summary>It stands where it stood in the last step, and nobody pushed it then.</summary>
    private bool _rests;
    private bool _wasLeftAlone;
    private Detour _detour = Detour.None;
    private float _height, _speed, _impatience, _sinceSearch, _detourLeft;

    /// <summary>The least that ever remained of the way to its present goal.</summary>
    private float _leastRemaining = float.PositiveInfinity;
    private Vector2 _goal;

    public Walker Walker { get; } = walker;
    public Vector2 Place { get; private set; }
    public Vector2 Velocity { get; private set; }

    /// <summary>Where it would go if it were alone.</summary>
    public Vector2 Wish { get; private set; }

    /// <summary>Along its way, while it wishes to go somewhere.</summary>
    public float Remaining { get; private set; }

    /// <summary>It is time to choose its way past the others.</summary>
    public bool LooksAround => Wish != Vector2.Zero && _detourLeft <= 0;

    /// <summary>Whether the walker had a way when the step began.</summary>
    public bool HasPath { get; private set; }

    public bool Stands => Wish == Vector2.Zero && Velocity == Vector2.Zero;

    /// <summary>
    /// It stands, could move, and wants to go nowhere. Only such bodies part when they were put into one another: others would come back.
    /// </summary>
    public bool IsIdle => IsSettled && _speed > 0;

    private bool IsSettled => Stands && !HasPath;

    /// <summary>The share of its radius that it insists on. Who cannot get on makes itself thin, so nobody is ever stuck.</summary>
    public float Claim { get; private set; }

    /// <summary>The walker's radius, kept here for quick access by its neighbours.</summary>
    public float Radius { get; private set; }

    /// <summary>The side on which it passed somebody last: 1 or -1.</summary>
    public int Side { get; set; } = 1;

    public bool Overlaps { get; set; }

    /// <summary>It stands, and would not part from others who do. Two such have nothing to settle.</summary>
    public bool StaysPut => _rests || (Stands && !IsIdle);

    /// <summary>Takes over what others did to it since the last step. False while there is no floor under it.</summary>
    public bool Begin()
    {
        var position = Walker.Transform.Position;
        var place = position.Flat();
        if (!Walker.TryStand(place, out var standing, out _height)) return false;
        if (Walker.HasPath && Vector2.Distance(place, Place) > 0.1f) Walker.FindPath();
        HasPath = Walker.HasPath;
        bool isAsItWas = _wasLeftAlone && place == Place && standing == Place && position.Y == _height
            && Radius == Walker.Radius && _speed == Walker.Speed;
        Place = _start = standing;
        Velocity = Walker.Velocity.Flat();
        _speed = Walker.Speed;
        _rests = isAsItWas && IsSettled;
        _push = Vector2.Zero;
        Overlaps = false;
        Claim = Walker.MindsNobody ? 0 : 1 - Math.Clamp((_impatience - Patience) / (Despair - Patience), 0, 1);
        Radius = Walker.Radius;
        return true;
    }

    /// <param name="settles">It stays where it is, since somebody else stands on its goal.</param>
    public void Decide(bool settles, float seconds)
    {
        Wish = Vector2.Zero;
        if (!HasPath) return;
        var ahead = Walker.NextCorner(Place) - Place;
        Remaining = Walker.RemainingFrom(Place);
        if (Walker.IsWayOutdated(Remaining))
        {
            Walker.FindPath();
            ahead = Walker.NextCorner(Place) - Place;
            Remaining = Walker.RemainingFrom(Place);
        }
        if (settles || Remaining < Arrived)
        {
            Velocity = Vector2.Zero;
            return;
        }
        float braking = MathF.Sqrt(1.6f * Walker.Acceleration * Remaining);
        float speed = Math.Min(Math.Min(Walker.Speed, braking), Remaining / seconds);
        Wish = ahead * (speed / ahead.Length());
    }

    public void Take(Detour detour) => (_detour, _detourLeft) = (detour, detour == Detour.None ? 0 : DetourSeconds);

    public void Advance(float seconds)
    {
        _detourLeft -= seconds;
        if (Stands) return;
        var chosen = _detour.Of(Wish);
        var change = chosen - Velocity;
        float most = Walker.Acceleration * seconds;
        Velocity = change.Length() <= most ? chosen : Velocity + change * (most / change.Length());
        Place += Velocity * seconds;
    }

    public void Push(Vector2 by) => _push += by;

    public void Finish(float seconds)
    {
        if (_rests && _push == Vector2.Zero) return;
        _wasLeftAlone = IsSettled && _push == Vector2.Zero;
        YieldToOthers(seconds);
        bool touchedWall = Place != _start && !StaysOnFloor();
        if (Wish != Vector2.Zero) LearnFromStep(touchedWall, seconds);
        else _impatience = 0;
        Write(seconds);
    }

    /// <summary>Steps back onto the floor if need be.</summary>
    private bool StaysOnFloor()
    {
        Walker.TryStand(Place, out var standing, out _);
        bool stayed = Vector2.DistanceSquared(standing, Place) <= 1e-6f;
        Place = standing;
        return stayed;
    }

    /// <summary>
    /// Puts the object where the walker stands. Who stands still is not touched: below a parent, rounding would let it tremble.
    /// </summary>
    public void Write(float seconds)
    {
        var position = Place.At(_height);
        if (Vector3.DistanceSquared(Walker.Transform.Position, position) > 1e-10f) Walker.Transform.Position = position;
        Walker.Velocity = Velocity.At(0);
        if (Walker.TurnsBody && Velocity.LengthSquared() > 0.04f) Turn(seconds);
    }

    private void YieldToOthers(float seconds)
    {
        if (_push == Vector2.Zero) return;
        float most = DriftSpeed * seconds + Vector2.Distance(_start, Place);
        float length = _push.Length();
        Place += length > most ? _push * (most / length) : _push;
    }

    private void LearnFromStep(bool touchedWall, float seconds)
    {
        var made = (Place - _start) / seconds;
        if (made.LengthSquared() < Velocity.LengthSquared()) Velocity = made;

        float remaining = Walker.RemainingFrom(Place);
        if (Walker.PathEnd != _goal) (_goal, _leastRemaining) = (Walker.PathEnd, float.PositiveInfinity);
        if (Remaining - remaining < Wish.Length() * 0.25f * seconds) _impatience += seconds;
        else if (!Overlaps && remaining < _leastRemaining) // to and fro is no progress
            _impatience = Math.Max(0, _impatience - 2 * seconds);
        _leastRemaining = Math.Min(_leastRemaining, remaining);

        _sinceSearch += seconds;
        if (!touchedWall || _sinceSearch < LeastSecondsBetweenSearches) return;
        _sinceSearch = 0;
        Walker.FindPath();
    }

    private void Turn(float seconds)
    {
        var ahead = Walker.Transform.Forward.Flat();
        float now = MathF.Atan2(ahead.X, ahead.Y), wanted = MathF.Atan2(Velocity.X, Velocity.Y);
        float most = Walker.TurnSpeed * MathF.PI / 180 * seconds;
        float change = Math.Clamp(MathF.IEEERemainder(wanted - now, MathF.Tau), -most, most);
        if (change != 0) Walker.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, now + change);
    }
}
