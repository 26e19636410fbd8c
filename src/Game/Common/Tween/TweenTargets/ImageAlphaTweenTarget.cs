using Engine.Content;
using Engine.Ui;
using Talvik.Common.Data;
using Talvik.Common.Maths;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>How solid a picture or text is. Its colour stays.</summary>
public sealed class ImageAlphaTweenTarget : ITweenTarget
{
    [Authored] private Graphic? _image;
    [Authored] private float _targetValue;

    /// <summary>Where it starts; without it, from where it is.</summary>
    [Authored] private SerializedOptional<float> _initialValue;

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(_image)) return null;
        var image = _image;
        float now = image.Colour.A;
        return Interpolator.Create(now, (float?)_initialValue ?? now, _targetValue, image.Exists, alpha => image.Colour = image.Colour.WithA(alpha), MathUtils.Lerp);
    }
}
