namespace Engine.Navigation;

/// <summary>Moves all walkers: along their ways, around one another, and never off the floor.</summary>
public sealed class Crowd
{
    /// <summary>A walker this near to an occupied goal counts as arrived.</summary>
    internal const float GoalReach = 0.9f;

    /// <summary>Two with no more than this between them stand side by side.</summary>
    private const float Beside = 0.05f;

    /// <summary>After a long frame everyone takes several steps, so that nobody jumps over a wall.</summary>
    private const float LongestStep = 0.05f;

    /// <summary>Bodies that stand overlap by this share before they part.</summary>
    private const float StandingOverlap = 0.05f;

    private readonly List<CrowdMember> _members = [], _present = [];
    private readonly Neighbours _neighbours = new();
    private readonly Avoidance _avoidance = new();

    /// <summary>
    /// How many times their usual room bodies need before and behind them, as z runs. Above 1, whoever looks along it sees each of them apart.
    /// </summary>
    public float Depth { get; set; } = 1;

    public Floor Floor { get; } = new();

    public void Add(Walker walker)
    {
        walker.EnterFloor(Floor);
        _members.Add(new CrowdMember(walker));
    }

    public void Remove(Walker walker)
    {
        _members.RemoveAll(member => member.Walker == walker);
        walker.LeaveFloor();
    }

    public void Step(float seconds)
    {
        for (; seconds > LongestStep; seconds -= LongestStep) Move(LongestStep);
        Move(seconds);
    }

    private void Move(float seconds)
    {
        _present.Clear();
        foreach (var member in _members)
            if (member.Begin()) _present.Add(member);
        if (seconds > 0)
        {
            _neighbours.Note(_present, Avoidance.Foresight, Depth);
            foreach (var member in _present) member.Decide(member.HasPath && Settles(member), seconds);
            foreach (var member in _present)
                if (member.LooksAround) member.Take(_avoidance.Choose(member, this, _present, _neighbours));
            foreach (var member in _present) member.Advance(seconds);
            PushApart();
            foreach (var member in _present) member.Finish(seconds);
        }
        else foreach (var member in _present) member.Write(seconds);
    }

    /// <summary>Whether somebody else stands still on the member's goal, and the member has come as near as it can.</summary>
    private bool Settles(CrowdMember member)
    {
        var goal = member.Walker.PathEnd;
        if (Vector2.Distance(member.Place, goal) > GoalReach) return false;
        foreach (int i in _neighbours.Meeting(Depth * member.Radius + Beside, member.Place))
        {
            var other = _present[i];
            float room = member.Radius + other.Radius;
            if (other != member && other.Velocity.LengthSquared() < 0.1f
                && Flatten(other.Place - goal).Length() < room * (1 - StandingOverlap)
                && Flatten(other.Place - member.Place).Length() < room + Beside) return true;
        }
        return false;
    }

    private void PushApart()
    {
        _neighbours.Note(_present, ahead: 0, Depth);
        for (int i = 0; i < _present.Count; i++)
        {
            var member = _present[i];
            if (member.StaysPut) continue;
            foreach (int j in _neighbours.Meeting(Depth * member.Radius, member.Place))
                if (j > i || _present[j].StaysPut) PushApart(member, _present[j], i + j); // the others have had their turn
        }
    }

    private void PushApart(CrowdMember one, CrowdMember other, int pair)
    {
        var apart = Flatten(one.Place - other.Place);
        float room = one.Radius + other.Radius;
        if (apart.LengthSquared() >= room * room) return;
        one.Overlaps = other.Overlaps = true;

        bool bothIdle = one.IsIdle && other.IsIdle;
        float distance = apart.Length();
        float overlap = room * (bothIdle ? 1 - StandingOverlap : Math.Min(one.Claim, other.Claim)) - distance;
        if (overlap <= (bothIdle ? 0.01f : 0)) return;
        var direction = distance > 1e-4f ? apart / distance : new Vector2(MathF.Sin(pair), MathF.Cos(pair));
        direction.Y *= Depth;
        bool oneYields = bothIdle || !one.Stands, otherYields = bothIdle || !other.Stands;
        float share = oneYields && otherYields ? overlap / 2 : overlap;
        if (oneYields) one.Push(direction * share);
        if (otherYields) other.Push(-direction * share);
    }

    /// <summary>A way as it counts where bodies need more room before and behind them than beside them.</summary>
    public Vector2 Flatten(Vector2 way) => way with { Y = way.Y / Depth };
}
