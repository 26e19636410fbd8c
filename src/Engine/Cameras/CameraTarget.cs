using Engine.Objects;

namespace Engine.Cameras;

/// <summary>Something that a camera keeps in the picture.</summary>
public sealed class CameraTarget
{
    public Transform? Place;

    /// <summary>How strongly this target pulls the middle of the picture; at 0 it is only kept in sight.</summary>
    public float Weight = 1;

    /// <summary>Metres around the target that have to be in the picture.</summary>
    public float Radius = 1;

    /// <summary>Metres above the target that have to be in the picture.</summary>
    public float Height;

    /// <summary>The middle of all that pull it. None if nobody does.</summary>
    public static Vector3? MiddleOf(List<CameraTarget> targets)
    {
        var (sum, weight) = (Vector3.Zero, 0f);
        foreach (var target in targets)
        {
            if (target.Place is not { Object.IsDestroyed: false } place) continue;
            sum += place.Position * target.Weight;
            weight += target.Weight;
        }
        return weight > 0 ? sum / weight : null;
    }
}
