using Engine.Cameras;
using Engine.Objects;

namespace Talvik.Presentation.Cameras;

/// <summary>Stands in the middle of several things, nearer to those with more weight.</summary>
public sealed class CameraTargetGroup : Behaviour
{
    public List<CameraTarget> Members { get; } = [];

    protected override void OnFrame() => Center();

    /// <summary>Goes there at once.</summary>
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
