namespace Engine.Figures.Motion;

/// <summary>A clip with its poses worked out for the bones of one figure.</summary>
public sealed class BoundClip
{
    private readonly Clip _clip;
    private readonly BonePose[][] _poses;

    /// <param name="prop">How the figure holds what is in its hands, if anything.</param>
    public BoundClip(Clip clip, Skeleton skeleton, Pose? prop)
    {
        _clip = clip;
        _poses = [.. clip.Keys.Select(key => skeleton.Bind(key.Pose))];
        if (prop == null || clip.Hold == 0) return;
        var held = skeleton.Bind(prop);
        foreach (var pose in _poses)
            foreach (int hand in skeleton.Hands) pose[hand] = BonePose.Mix(pose[hand], held[hand], clip.Hold);
    }

    /// <param name="time">Seconds since the clip began. Behind its end a clip that does not loop keeps its last pose.</param>
    public void Sample(double time, Span<BonePose> pose)
    {
        float at = _clip.Loops ? (float)(time % _clip.Length) : (float)time;
        var keys = _clip.Keys;
        int now = 0;
        while (now + 1 < keys.Length && keys[now + 1].Time <= at) now++;
        int next = now + 1 < keys.Length ? now + 1 : _clip.Loops ? 0 : now;
        if (next == now)
        {
            _poses[now].CopyTo(pose);
            return;
        }
        float end = next == 0 ? _clip.Length : keys[next].Time;
        float share = keys[next].Easing.At(Math.Clamp((at - keys[now].Time) / (end - keys[now].Time), 0, 1));
        ReadOnlySpan<BonePose> from = _poses[now], to = _poses[next];
        for (int i = 0; i < pose.Length; i++) pose[i] = BonePose.Mix(from[i], to[i], share);
    }
}
