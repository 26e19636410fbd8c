using Talvik.UI;

namespace Talvik.Hub;

/// <summary>Where the player arrives between runs, and what opens when.</summary>
public struct FrontendConfig
{
    public FrontEndScreenType InitialScreen;
    public ScreenUnlockCondition[]? ScreenUnlockConditions;
}
