/*
 * Moves a named colour property of a material between two colours, by giving the generic base
 * class the mix, the read and the write.
 */
using Engine.Content;
using Engine.Rendering;
using Engine.Values;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

public sealed class ImageMaterialColorPropertyTweenTarget : ImageMaterialPropertyTweenTarget<Colour>
{
    /// <summary>The colour channels that are animated.</summary>
    [Authored] private ColorChannels _channels = ColorUtils.RGBA;

    protected override Colour Lerp(Colour initialValue, Colour target, float fraction) => ColorUtils.Lerp(initialValue, target, fraction);
    protected override Colour GetProperty(Material material, string name) => material.GetColour(name);
    /// <summary>
    /// Reads the property back first, so that unchosen channels keep their present value.
    /// </summary>
    protected override void SetProperty(Material material, string name, Colour value) =>
        material.SetColour(name, value.Filtered(material.GetColour(name), _channels));
}
