using Talvik.UI;

namespace Talvik.Hub;

public struct ScreenUnlockCondition
{
    public FrontEndScreenType Screen;

    /// <summary>The player level that opens the screen, counted from 0.</summary>
    public int PlayerLevel;
}
