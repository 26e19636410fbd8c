using Talvik.UI;

namespace Talvik.Hub;

public struct ScreenUnlockCondition
{
    public FrontEndScreenType Screen;

    /// <summary>Counted from 0.</summary>
    public int PlayerLevel;
}
