using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>A position as it is read and written: in the world, in the parent, or for interface from its anchors.</summary>
internal sealed class PositionSpace(Transform transform, bool local, bool anchored)
{
    private readonly UiRect? _anchored = local && anchored ? transform as UiRect : null;

    public Vector3 Read()
    {
        if (_anchored != null) return _anchored.AnchoredPosition.ToVector3();
        return local ? transform.LocalPosition : transform.Position;
    }

    public void Write(Vector3 position)
    {
        if (_anchored != null) _anchored.AnchoredPosition = new Vector2(position.X, position.Y);
        else if (local) transform.LocalPosition = position;
        else transform.Position = position;
    }
}
