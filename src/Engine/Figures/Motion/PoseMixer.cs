namespace Engine.Figures.Motion;

/// <summary>Works out the pose that a figure should have: the clip of its state, and the walk over it as far as it walks.</summary>
public sealed class PoseMixer(BoundMoves moves)
{
    private readonly BonePose[] _wanted = NewPose(moves), _walk = NewPose(moves);

    /// <param name="way">Where the figure goes: to its right and ahead, 1 for its full speed.</param>
    public ReadOnlySpan<BonePose> Mix(int state, double time, double walkTime, Vector2 way, float weight)
    {
        moves.Clips[state]?.Sample(time, _wanted);
        float speed = way.Length();
        if (speed > 0 && moves.Walks[state] is { } walk)
        {
            walk.Sample(walkTime, _walk);
            Steer(way / speed);
            for (int i = 0; i < _wanted.Length; i++) _wanted[i] = BonePose.Mix(_wanted[i], _walk[i], MathF.Min(1, speed));
        }
        for (int i = 0; weight < 1 && i < _wanted.Length; i++) _wanted[i] = BonePose.Mix(BonePose.Rest, _wanted[i], weight);
        return _wanted;
    }

    /// <summary>The clip walks ahead; the feet step to where the figure really goes.</summary>
    private void Steer(Vector2 way)
    {
        foreach (int foot in moves.Skeleton.Feet)
        {
            var (offset, turn) = (_walk[foot].Offset, _walk[foot].Turn);
            var step = new Vector3(offset.X * way.Y + offset.Z * way.X, offset.Y, offset.Z * way.Y - offset.X * way.X);
            _walk[foot] = _walk[foot] with { Offset = step, Turn = turn with { X = turn.X * way.Y } };
        }
    }

    private static BonePose[] NewPose(BoundMoves moves)
    {
        var pose = new BonePose[moves.Skeleton.Count];
        Array.Fill(pose, BonePose.Rest);
        return pose;
    }
}
