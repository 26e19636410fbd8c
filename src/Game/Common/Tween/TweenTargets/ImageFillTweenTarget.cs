using Engine.Content;
using Engine.Ui;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

/// <summary>How much of a picture is shown, as in a bar.</summary>
public sealed class ImageFillTweenTarget() : PropertyTweenTarget<Image, float>(MathUtils.Lerp)
{
    [Authored] private Image? _image;

    protected override Image? Target => _image;
    protected override float Read(Image image) => image.FillAmount;
    protected override void Write(Image image, float fill) => image.FillAmount = fill;
}
