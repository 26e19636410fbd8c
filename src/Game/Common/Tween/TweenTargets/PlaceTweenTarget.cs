using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

/// <summary>Moves an object, or one of its coordinates.</summary>
public abstract class PlaceTweenTarget<T>(Func<T, T, float, T> lerp) : TransformTweenTarget<T>(lerp) where T : struct
{
    /// <summary>Animates an interface element's anchored position, so that it keeps to its edge at every window size.</summary>
    [Authored] private bool _useAnchoredPosition = true;

    /// <summary>Whether positions are in the parent's space instead of the world's.</summary>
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
