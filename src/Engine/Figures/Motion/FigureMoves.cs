using Engine.Animation;

namespace Engine.Figures.Motion;

/// <summary>
/// What one kind of figure does for the states of the game. It is known before the figure is built, and without a picture.
/// </summary>
public sealed class FigureMoves
{
    public FigureMoves(string own, PoseBook poses, StateBook states)
    {
        States = states.Find(own);
        Clips = [.. States.States.Select(state => poses.Clip(own, state.Clip))];
        Walks = [.. States.States.Select(state => state.Walk == null ? null : poses.Clip(own, state.Walk))];
        Timings = [.. Clips.Select(clip => clip == null ? default : new ClipTiming(clip.Length, clip.Loops))];
        Prop = poses.HasPose($"hold.{own}") ? poses.Pose($"hold.{own}") : null;
    }

    public StateGraph States { get; }

    /// <summary>For every state the clip that the figure plays, if there is one.</summary>
    public Clip?[] Clips { get; }
    public Clip?[] Walks { get; }

    public ClipTiming[] Timings { get; }

    /// <summary>How the figure holds what is in its hands, if anything.</summary>
    public Pose? Prop { get; }
}
