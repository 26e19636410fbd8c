using Engine.Cameras;
using Engine.Objects;

namespace Talvik.Presentation.Cameras;

/// <summary>Keeps its object at the weighted centre of its members.</summary>
public sealed class CameraTargetGroup : Behaviour
{
    public List<CameraTarget> Members { get; } = [];

    protected override void OnFrame() => Center();

    /// <summary>Moves to the centre now, without waiting for the next frame.</summary>
    public void Center()
    {
        if (CameraTarget.MiddleOf(Members) is { } middle) Transform.Position = middle;
    }
}
