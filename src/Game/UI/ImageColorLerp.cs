using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Tween;

namespace Talvik.UI;

/// <summary>Moves the alpha of its object's image each time that it is shown.</summary>
public sealed class ImageColorLerp : Behaviour
{
    [Authored] private TweenParameters _tweenParameters = new();

    protected override void OnEnabled()
    {
        var image = Object.Get<Image>()!;
        Run(TweenUtils.Tween(_tweenParameters, alpha => image.Colour = image.Colour with { A = alpha }));
    }
}
