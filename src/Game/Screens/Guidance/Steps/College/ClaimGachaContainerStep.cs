using Engine.Content;
using R3;
using Talvik.Gacha;
using Talvik.Screens.Economy;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>Points at the button that opens a locker until it is tapped.</summary>
public sealed class ClaimGachaContainerStep : AbstractPointingStep
{
    [Authored] private GachaContainerDefinition? _gachaContainer;

    public override void Initialize()
    {
        base.Initialize();
        Keep(Guide.WhenShown<GachaContainerViewModel>(locker => locker.Model is { } model && model.Name == _gachaContainer?.Name)
            .Subscribe(locker => Ftue.ShowFingerPointer(locker.BuyButton, Complete)));
    }
}
