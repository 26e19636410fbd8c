/*
 * Pairs a screen with a player level, copied by value.
 */
namespace Talvik.UI;

public struct ScreenUnlockCondition
{
    public FrontEndScreenType Screen;

    /// <summary>Counted from 0.</summary>
    public int PlayerLevel;
}
