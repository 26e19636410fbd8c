/*
 * Completes the animatic through the service on a click, then hides its own button.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Animatics;

namespace Talvik.Screens.Story;

/// <summary>Ends the animatic at once, and goes away.</summary>
public sealed class SkipAnimaticButton : Behaviour
{
    [Authored(Required = true)] private Button _skipButton = null!;

    [Inject] private readonly AnimaticService _animaticService = null!;

    protected override void OnStarted() => Keep(_skipButton.Clicked.Subscribe(_ =>
    {
        _animaticService.CompleteAnimatic();
        // Hiding the button after the first click keeps it from asking for completion again.
        _skipButton.Object.Active = false;
    }));
}
