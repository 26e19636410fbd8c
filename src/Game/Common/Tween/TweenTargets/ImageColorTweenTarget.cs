using Engine.Content;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Data;
using Talvik.Common.Maths;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween.TweenTargets;

/// <summary>The colour of a picture or text.</summary>
public sealed class ImageColorTweenTarget : ITweenTarget
{
    [Authored] private Graphic? _image;
    [Authored] private Colour _targetValue = Colour.White;

    /// <summary>Only these change.</summary>
    [Authored] private ColorChannels _channels = ColorUtils.RGBA;

    /// <summary>Where it starts; without it, from where it is.</summary>
    [Authored] private SerializedOptional<Colour> _initialValue = SerializedOptional.DisabledWithValue(Colour.White);

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(_image)) return null;
        var image = _image;
        var now = image.Colour;
        var start = ((Colour?)_initialValue ?? now).Filtered(now, _channels);
        return Interpolator.Create(now, start, _targetValue, image.Exists, colour => image.Colour = colour.Filtered(image.Colour, _channels), ColorUtils.Lerp);
    }
}
