using Engine.Content;
using Engine.Ui;
using Talvik.Common.Data;
using Talvik.Common.Maths;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween;

/// <summary>Animates the anchors of an interface element.</summary>
public sealed class RectTransformAnchorTweenTarget : ITweenTarget
{
    [Authored] private UiRect? _rectTransform;
    [Authored] private Vector2 _targetAnchorMin;
    [Authored] private Vector2 _targetAnchorMax;

    /// <summary>Which of the anchors' coordinates are animated.</summary>
    [Authored] private bool _minX = true, _maxX = true, _minY = true, _maxY = true;

    /// <summary>Start of the lower left anchor. Left out, it is the present one.</summary>
    [Authored] private SerializedOptional<Vector2> _initialAnchorMin;

    /// <summary>Start of the upper right anchor. Left out, it is the present one.</summary>
    [Authored] private SerializedOptional<Vector2> _initialAnchorMax;

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(_rectTransform)) return null;
        var rect = _rectTransform;
        var now = new Anchors(rect.AnchorMin, rect.AnchorMax);
        var start = GetModifiedInitialValue(now);
        return Interpolator.Create(now, start, GetTargetValue(start), rect.Exists,
            anchors => (rect.AnchorMin, rect.AnchorMax) = (anchors.Min, anchors.Max), Anchors.Lerp);
    }

    private Anchors GetModifiedInitialValue(Anchors now) => new(
        Choose((Vector2?)_initialAnchorMin ?? now.Min, now.Min, _minX, _minY),
        Choose((Vector2?)_initialAnchorMax ?? now.Max, now.Max, _maxX, _maxY));

    private Anchors GetTargetValue(Anchors start) => new(
        Choose(_targetAnchorMin, start.Min, _minX, _minY),
        Choose(_targetAnchorMax, start.Max, _maxX, _maxY));

    private static Vector2 Choose(Vector2 value, Vector2 otherwise, bool x, bool y) =>
        new(x ? value.X : otherwise.X, y ? value.Y : otherwise.Y);

    private readonly record struct Anchors(Vector2 Min, Vector2 Max)
    {
        public static Anchors Lerp(Anchors from, Anchors to, float fraction) =>
            new(VectorUtils.Lerp(from.Min, to.Min, fraction), VectorUtils.Lerp(from.Max, to.Max, fraction));
    }
}
