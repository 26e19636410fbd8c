using System.Runtime.InteropServices;

namespace Engine.Navigation;

/// <summary>Chooses the way past others: the smallest turn that does not run into anybody soon.</summary>
internal sealed class Avoidance
{
    /// <summary>Seconds for which it looks ahead.</summary>
    public const float Foresight = 0.8f;

    /// <summary>Sine and cosine of the turns that are tried: 0, 20, 40, 65 and 90 degrees.</summary>
    private static readonly (float Sine, float Cosine, float Cost)[] Turns =
        [(0, 1, 0), (0.342f, 0.940f, 0.15f), (0.643f, 0.766f, 0.3f), (0.906f, 0.423f, 0.5f), (1, 0, 0.75f)];

    private readonly List<Obstacle> _near = [];

    /// <param name="member">A walker that is on its way.</param>
    /// <param name="neighbours">As they were noted for the seconds that it looks ahead.</param>
    public Detour Choose(CrowdMember member, Crowd crowd, List<CrowdMember> all, Neighbours neighbours)
    {
        var wish = member.Wish;
        float horizon = Math.Min(Foresight, member.Remaining / wish.Length());
        float reach = wish.Length() * horizon + crowd.Depth * member.Radius;
        NoteObstacles(member, crowd, all, neighbours.Meeting(reach, member.Place), horizon);
        float freeAhead = FreeSeconds(crowd.Flatten(wish), horizon, least: 0);
        if (freeAhead >= horizon) return Detour.None;

        var (best, bestFree, bestSide) = (Detour.None, freeAhead, member.Side);
        float least = 1 - freeAhead / horizon;
        for (int i = 1; i < Turns.Length; i++)
            for (int side = member.Side, tries = 0; tries < 2; side = -side, tries++)
            {
                var turn = Turns[i];
                var detour = new Detour(-side * turn.Sine, turn.Cosine, Pace: 1); // side 1 passes on the right
                var velocity = detour.Of(wish);
                float extra = turn.Cost + (tries == 0 ? 0 : 0.1f);
                float free = FreeSeconds(crowd.Flatten(velocity), horizon, least: (1 + extra - least) * horizon);
                float cost = 1 - free / horizon + extra;
                if (cost >= least || !member.Walker.IsFloor(member.Place + velocity * Math.Min(horizon, 0.15f))) continue;
                (least, best, bestFree, bestSide) = (cost, detour, free, side);
            }
        member.Side = bestSide;
        return best with { Pace = Math.Clamp(bestFree / 0.2f, 0, 1) }; // nobody steps onto the heels of those ahead
    }

    private void NoteObstacles(CrowdMember member, Crowd crowd, List<CrowdMember> all, ReadOnlySpan<int> near, float horizon)
    {
        _near.Clear();
        int touching = 0;
        float ownWay = member.Wish.Length() * horizon;
        foreach (int index in near)
        {
            var other = all[index];
            if (other == member) continue;
            var offset = crowd.Flatten(other.Place - member.Place);
            float room = (member.Radius + other.Radius) * Math.Min(member.Claim, other.Claim);
            float reach = room + ownWay + other.Velocity.Length() * horizon;
            if (offset.LengthSquared() >= reach * reach) continue;
            _near.Add(new Obstacle(offset, crowd.Flatten(other.Velocity), offset.LengthSquared() - room * room));
            if (_near[^1].Gap <= 0) (_near[touching], _near[^1]) = (_near[^1], _near[touching++]); // most ways end at these at once
        }
    }

    /// <summary>How long one may walk like this until one touches somebody, at most the horizon.</summary>
    /// <param name="least">With less than this the way is worth nothing, and the search ends early.</param>
    private float FreeSeconds(Vector2 velocity, float horizon, float least)
    {
        float free = horizon;
        foreach (ref readonly var other in CollectionsMarshal.AsSpan(_near))
        {
            var closing = velocity - other.Velocity;
            float nearing = Vector2.Dot(other.Offset, closing);
            if (nearing <= 0) continue;
            if (other.Gap <= 0) return 0;
            float speed = closing.LengthSquared();
            float root = nearing * nearing - speed * other.Gap;
            if (root > 0) free = Math.Min(free, (nearing - MathF.Sqrt(root)) / speed);
            if (free < least) break;
        }
        return free;
    }

    /// <param name="Offset">From whoever looks for a way.</param>
    /// <param name="Gap">What is free between the two, in squares. None when they touch.</param>
    private readonly record struct Obstacle(Vector2 Offset, Vector2 Velocity, float Gap);
}
