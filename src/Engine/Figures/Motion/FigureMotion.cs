using Engine.Animation;

namespace Engine.Figures.Motion;

/// <summary>How one kind of figure moves: its skeleton, and the clips that it plays for the states of the game.</summary>
public sealed class FigureMotion
{
    public FigureMotion(PackedFigure figure, PoseBook poses, StateBook states)
    {
        string own = figure.Info.GetValueOrDefault("clips") ?? figure.Name[(figure.Name.LastIndexOf('.') + 1)..];
        Skeleton = new Skeleton(figure.Bones);
        States = states.Find(own);
        var prop = poses.HasPose($"hold.{own}") ? poses.Pose($"hold.{own}") : null;
        BoundClip? Bind(string? name) => name != null && poses.Clip(own, name) is { } clip ? new BoundClip(clip, Skeleton, prop) : null;
        Clips = [.. States.States.Select(state => Bind(state.Clip))];
        Walks = [.. States.States.Select(state => Bind(state.Walk))];
    }

    public Skeleton Skeleton { get; }
    public StateGraph States { get; }

    /// <summary>For every state the clip that the figure plays, if there is one.</summary>
    public BoundClip?[] Clips { get; }
    public BoundClip?[] Walks { get; }
}
