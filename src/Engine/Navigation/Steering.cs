namespace Engine.Navigation;

/// <summary>Chooses the way past others: the smallest turn that does not run into anybody soon.</summary>
internal static class Steering
{
    private const float Foresight = 0.8f;

    /// <summary>Sine and cosine of the turns that are tried: 0, 20, 40, 65 and 90 degrees.</summary>
    private static readonly (float Sine, float Cosine, float Cost)[] Turns =
        [(0, 1, 0), (0.342f, 0.940f, 0.15f), (0.643f, 0.766f, 0.3f), (0.906f, 0.423f, 0.5f), (1, 0, 0.75f)];

    public static Vector2 Choose(CrowdMember member, List<CrowdMember> all)
    {
        var wish = member.Wish;
        if (wish == Vector2.Zero) return wish;
        float horizon = Math.Min(Foresight, member.Remaining / wish.Length());
        float freeAhead = FreeSeconds(member, wish, all, horizon);
        if (freeAhead >= horizon) return wish;

        var (best, bestFree, bestSide) = (wish, freeAhead, member.Side);
        float least = 1 - freeAhead / horizon;
        for (int i = 1; i < Turns.Length; i++)
            for (int side = member.Side, tries = 0; tries < 2; side = -side, tries++)
            {
                var turn = Turns[i];
                float sine = -side * turn.Sine; // 1 passes on the right
                var velocity = new Vector2(wish.X * turn.Cosine - wish.Y * sine, wish.X * sine + wish.Y * turn.Cosine);
                float free = FreeSeconds(member, velocity, all, horizon);
                float cost = 1 - free / horizon + turn.Cost + (tries == 0 ? 0 : 0.1f);
                if (cost >= least || !member.Walker.IsFloor(member.Place + velocity * Math.Min(horizon, 0.15f))) continue;
                (least, best, bestFree, bestSide) = (cost, velocity, free, side);
            }
        member.Side = bestSide;
        return best * Math.Clamp(bestFree / 0.2f, 0, 1); // nobody steps onto the heels of those ahead
    }

    /// <summary>How long it may walk like this until it touches somebody, at most the horizon.</summary>
    private static float FreeSeconds(CrowdMember member, Vector2 velocity, List<CrowdMember> all, float horizon)
    {
        float free = horizon;
        foreach (var other in all)
        {
            if (other == member) continue;
            var offset = other.Place - member.Place;
            var closing = velocity - other.Velocity;
            float nearing = Vector2.Dot(offset, closing);
            if (nearing <= 0) continue;
            float room = (member.Walker.Radius + other.Walker.Radius) * Math.Min(member.Claim, other.Claim);
            float gap = offset.LengthSquared() - room * room;
            if (gap <= 0) return 0;
            float speed = closing.LengthSquared();
            float root = nearing * nearing - speed * gap;
            if (root > 0) free = Math.Min(free, (nearing - MathF.Sqrt(root)) / speed);
        }
        return free;
    }
}
