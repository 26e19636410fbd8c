using Engine.Content;

namespace Talvik.BehaviourHints;

/// <summary>Draws receivers to its position.</summary>
public sealed class PositionHint : BaseBehaviourHint<PositionHint, PositionHintReceiver>
{
    /// <summary>A hint of twice the priority wins from twice the distance.</summary>
    [Authored] private int _priority = 1;

    public int Priority => _priority;
}

/// <summary>Tells where its most important hint is: the one with the highest priority for its distance.</summary>
public sealed class PositionHintReceiver : AbstractHintReceiver<PositionHint>
{
    /// <summary>Its own position while no hint reaches it.</summary>
    public Vector3 TargetPosition { get; private set; }

    protected override void OnCreated() => TargetPosition = Transform.Position;

    protected override void OnFrame()
    {
        TargetPosition = Transform.Position;
        float? best = null;
        foreach (var hint in ActiveHints)
        {
            float score = hint.Priority / Vector3.Distance(Transform.Position, hint.Transform.Position);
            if (best == null || score > best) (best, TargetPosition) = (score, hint.Transform.Position);
        }
    }
}
