/*
 * Supplies the base class with a graphic, the access to its colour and the mix, and limits start
 * and writes to the chosen channels.
 */
using Engine.Content;
using Engine.Ui;
using Engine.Values;
using Talvik.Common.Data;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

/// <summary>The colour of a picture or text.</summary>
public sealed class ImageColorTweenTarget : PropertyTweenTarget<Graphic, Colour>
{
    [Authored] private Graphic? _image;

    /// <summary>The colour channels that are animated.</summary>
    [Authored] private ColorChannels _channels = ColorUtils.RGBA;

    public ImageColorTweenTarget() : base(ColorUtils.Lerp)
    {
        _targetValue = Colour.White;
        _initialValue = SerializedOptional.DisabledWithValue(Colour.White);
    }

    protected override Graphic? Target => _image;
    protected override Colour Read(Graphic image) => image.Colour;
    /// <summary>
    /// Channels that aren't chosen keep their present value, so another tween can move them.
    /// </summary>
    protected override void Write(Graphic image, Colour colour) => image.Colour = colour.Filtered(image.Colour, _channels);
    /// <summary>
    /// The unchosen channels of the start come from the colour read now.
    /// </summary>
    protected override Colour GetStart(Colour now) => base.GetStart(now).Filtered(now, _channels);
}
