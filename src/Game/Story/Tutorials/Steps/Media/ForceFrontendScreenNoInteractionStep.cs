using Engine.Content;
using Talvik.Hub;
using Talvik.UI;

namespace Talvik.Tutorials;

/// <summary>Opens a screen of the college without asking the player.</summary>
public sealed class ForceFrontendScreenNoInteractionStep : AbstractTutorialStepObjective
{
    [Authored] private FrontEndScreenType _screen;

    public override void Initialize()
    {
        base.Initialize();
        Container.Resolve<FrontendNavigationService>().OpenScreen(_screen);
        Complete();
    }
}
