/*
 * Runs a fraction from 0 to 1, looks up the gradient there and writes the colour to the material's
 * named property. Material, validity check and reset come in as arguments.
 */
using Engine.Content;
using Engine.Rendering;
using Engine.Values;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

/// <summary>Animates a material's colour property along a gradient.</summary>
public sealed class ImageMaterialColorGradientPropertyTweenTarget : ImageMaterialPropertyTweenTargetBase
{
    [Authored] private Gradient _gradient = new();

    /// <summary>The colour channels that are animated.</summary>
    [Authored] private ColorChannels _channels = ColorUtils.RGBA;

    /// <summary>
    /// The present colour is read at each step to fill the unchosen channels.
    /// </summary>
    private protected override IInterpolator GetInterpolatorImpl(Action reset, Func<bool> checkValid, Material material) =>
        Interpolator.Create(
            reset, 0f, 1f, checkValid, part => material.SetColour(_propertyName,
                _gradient.At(part).Filtered(material.GetColour(_propertyName), _channels)), MathUtils.Lerp);
}
