/*
 * Supplies the base class with a graphic and the access to its alpha.
 */
using Engine.Content;
using Engine.Ui;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

/// <summary>Animates the alpha of a picture or text.</summary>
public sealed class ImageAlphaTweenTarget() : PropertyTweenTarget<Graphic, float>(MathUtils.Lerp)
{
    [Authored] private Graphic? _image;

    protected override Graphic? Target => _image;
    protected override float Read(Graphic image) => image.Colour.A;
    /// <summary>
    /// Red, green and blue come from the present colour, so another tween may move them meanwhile.
    /// </summary>
    protected override void Write(Graphic image, float alpha) => image.Colour = image.Colour.WithA(alpha);
}
