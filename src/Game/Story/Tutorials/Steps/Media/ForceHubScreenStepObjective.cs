using Engine.Content;
using Talvik.Hub;
using Talvik.UI;

namespace Talvik.Tutorials;

/// <summary>Opens a screen of the college without asking the player. With no screen it never ends.</summary>
public sealed class ForceHubScreenStepObjective : AbstractTutorialStepObjective
{
    [Authored(Required = true)] private FrontEndScreenType _screen;

    public override void Initialize()
    {
        base.Initialize();
        if (_screen == FrontEndScreenType.None) return;
        Container.Resolve<FrontendNavigationService>().OpenScreen(_screen);
        Complete();
    }
}
