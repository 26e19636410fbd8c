using Engine.Objects;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>A rotation as it is read and written: in the parent or in the world.</summary>
internal sealed class RotationSpace(Transform transform, bool local)
{
    public Quaternion Read() => local ? transform.LocalRotation : transform.Rotation;

    public void Write(Quaternion rotation)
    {
        if (local) transform.LocalRotation = rotation;
        else transform.Rotation = rotation;
    }
}
