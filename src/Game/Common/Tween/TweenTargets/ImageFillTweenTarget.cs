using Engine.Content;
using Engine.Ui;
using Talvik.Common.Data;
using Talvik.Common.Maths;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>How much of a picture is shown, as in a bar.</summary>
public sealed class ImageFillTweenTarget : ITweenTarget
{
    [Authored] private Image? _image;
    [Authored] private float _targetValue;

    /// <summary>Where it starts; without it, from where it is.</summary>
    [Authored] private SerializedOptional<float> _initialValue;

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(_image)) return null;
        var image = _image;
        float now = image.FillAmount;
        return Interpolator.Create(now, (float?)_initialValue ?? now, _targetValue, image.Exists, fill => image.FillAmount = fill, MathUtils.Lerp);
    }
}
