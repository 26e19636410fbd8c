namespace Talvik.UI;

/// <summary>The screens between which the player moves when there is no run.</summary>
public enum FrontEndScreenType
{
    None = 0,
    Shop = 1,
    Hub = 2,
    Dungeons = 3,
    Collection = 4,
    DailyChallenge = 5,
}
