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
        var (sum, weight) = (Vector3.Zero, 0f);
        foreach (var member in Members)
        {
            if (member.Place is not { Object.IsDestroyed: false } place) continue;
            sum += place.Position * member.Weight;
            weight += member.Weight;
        }
        if (weight > 0) Transform.Position = sum / weight;
    }
}
