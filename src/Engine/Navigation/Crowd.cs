using System.Runtime.InteropServices;

namespace Engine.Navigation;

/// <summary>Moves all walkers: along their ways, around one another, and never off the floor.</summary>
public sealed class Crowd
{
    /// <summary>A walker this near to an occupied goal counts as arrived.</summary>
    internal const float GoalReach = 0.9f;

    /// <summary>After a long frame everyone takes several steps, so that nobody jumps over a wall.</summary>
    private const float LongestStep = 0.05f;

    /// <summary>Bodies that stand overlap by this share before they part.</summary>
    private const float StandingOverlap = 0.05f;

    private readonly List<CrowdMember> _members = [], _present = [];

    /// <summary>The places of those present side by side in memory, where thousands of pairs are quickly compared.</summary>
    private readonly List<Vector2> _places = [];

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
        SortFromLeft(_members);
        _present.Clear();
        foreach (var member in _members)
            if (member.Begin()) _present.Add(member);
        if (seconds > 0)
        {
            foreach (var member in _present) member.Decide(member.HasPath && Settles(member), seconds);
            var (widest, fastest) = Measure();
            for (int i = 0; i < _present.Count; i++)
            {
                if (_present[i].LooksAround) _present[i].Take(Avoidance.Choose(_present, i, widest, fastest));
                _present[i].Advance(seconds);
            }
            SortFromLeft(_present);
            PushApart(widest);
            foreach (var member in _present) member.Finish(seconds);
        }
        else foreach (var member in _present) member.Write(seconds);
    }

    /// <summary>Somebody stands on its goal and it stands before him.</summary>
    private bool Settles(CrowdMember member)
    {
        var goal = member.Walker.PathEnd;
        if (Vector2.Distance(member.Place, goal) > GoalReach) return false;
        foreach (var other in _present)
        {
            float room = member.Radius + other.Radius;
            if (other != member && other.Velocity.LengthSquared() < 0.1f
                && Vector2.Distance(other.Place, goal) < room * (1 - StandingOverlap)
                && Vector2.Distance(other.Place, member.Place) < room + 0.05f) return true;
        }
        return false;
    }

    /// <summary>So that each has to look only at those beside it. They are nearly sorted from the last step.</summary>
    private static void SortFromLeft(List<CrowdMember> members)
    {
        for (int i = 1; i < members.Count; i++)
        {
            var member = members[i];
            int place = i;
            for (; place > 0 && members[place - 1].Place.X > member.Place.X; place--) members[place] = members[place - 1];
            members[place] = member;
        }
    }

    private (float Widest, float Fastest) Measure()
    {
        float widest = 0, fastest = 0;
        foreach (var member in _present)
        {
            widest = Math.Max(widest, member.Radius);
            fastest = Math.Max(fastest, member.Velocity.LengthSquared());
        }
        return (widest, MathF.Sqrt(fastest));
    }

    private void PushApart(float widest)
    {
        CollectionsMarshal.SetCount(_places, _present.Count);
        var places = CollectionsMarshal.AsSpan(_places);
        for (int i = 0; i < places.Length; i++) places[i] = _present[i].Place;
        for (int i = 0; i < places.Length; i++)
        {
            var member = _present[i];
            if (member.Rests) continue;
            float reach = member.Radius + widest;
            for (int j = i + 1; j < places.Length && places[j].X - places[i].X < reach; j++)
                if (Vector2.DistanceSquared(places[i], places[j]) < reach * reach) PushApart(member, _present[j], i + j);
            for (int j = i - 1; j >= 0 && places[i].X - places[j].X < reach; j--) // those who do not rest have had their turn
                if (Vector2.DistanceSquared(places[i], places[j]) < reach * reach && _present[j].Rests)
                    PushApart(_present[j], member, i + j);
        }
    }

    private static void PushApart(CrowdMember one, CrowdMember other, int pair)
    {
        var apart = one.Place - other.Place;
        float room = one.Radius + other.Radius;
        if (apart.LengthSquared() >= room * room) return;
        one.Overlaps = other.Overlaps = true;

        bool bothIdle = one.IsIdle && other.IsIdle;
        float distance = apart.Length();
        float overlap = room * (bothIdle ? 1 - StandingOverlap : Math.Min(one.Claim, other.Claim)) - distance;
        if (overlap <= (bothIdle ? 0.01f : 0)) return;
        var direction = distance > 1e-4f ? apart / distance : new Vector2(MathF.Sin(pair), MathF.Cos(pair));
        bool oneYields = bothIdle || !one.Stands, otherYields = bothIdle || !other.Stands;
        float share = oneYields && otherYields ? overlap / 2 : overlap;
        if (oneYields) one.Push(direction * share);
        if (otherYields) other.Push(-direction * share);
    }
}
