using Engine.Content;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Maths;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween;

/// <summary>Animates the colour of a picture or text along a gradient.</summary>
public sealed class ImageColorGradientTweenTarget : ITweenTarget
{
    [Authored] private Graphic? _image;
    [Authored] private Gradient _gradient = new();

    /// <summary>The colour channels that are animated.</summary>
    [Authored] private ColorChannels _channels = ColorUtils.RGBA;

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(_image)) return null;
        var image = _image;
        var now = image.Colour;
        return Interpolator.Create(() => image.Colour = now, 0f, 1f, image.Exists,
            part => image.Colour = _gradient.At(part).Filtered(image.Colour, _channels), MathUtils.Lerp);
    }
}
