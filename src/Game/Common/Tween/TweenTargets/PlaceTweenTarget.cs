using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

/// <summary>Moves an object, or one of its coordinates.</summary>
public abstract class PlaceTweenTarget<T>(Func<T, T, float, T> lerp) : TransformTweenTarget<T>(lerp) where T : struct
{
    /// <summary>Interface moves from its anchors, so that it keeps to its edge on every screen.</summary>
    [Authored] private bool _useAnchoredPosition = true;

    /// <summary>In the parent, not in the world.</summary>
    private protected virtual bool IsLocal => true;

    private protected Vector3 ReadPlace(Transform transform)
    {
        if (!IsLocal) return transform.Position;
        return _useAnchoredPosition && transform is UiRect rect ? rect.AnchoredPosition.ToVector3() : transform.LocalPosition;
    }

    private protected void WritePlace(Transform transform, Vector3 place)
    {
        if (!IsLocal) transform.Position = place;
        else if (_useAnchoredPosition && transform is UiRect rect) rect.AnchoredPosition = new Vector2(place.X, place.Y);
        else transform.LocalPosition = place;
    }
}
