using Engine.Ui;

namespace Talvik.Screens.CombatHud;

/// <summary>A word on a hero's card. For what foes ask cards have marks instead.</summary>
/// <param name="TimeLeft">As a share, if a clock runs beside it.</param>
/// <param name="Sign">What it is about, in a picture.</param>
public readonly record struct CardWord(string Text, CardLook Look, float? TimeLeft = null, Sprite? Sign = null);

/// <summary>What a card can speak about, the most important first. It says one thing at a time.</summary>
public enum CardTopic
{
    /// <summary>A press would set off a trap.</summary>
    Trap = 0,

    /// <summary>What a foe has done to this very hero. Only their own card answers it.</summary>
    Call = 1,

    /// <summary>Somebody whom it heals needs help.</summary>
    Need = 2,

    /// <summary>What sticks to some foes would burst, or the card would leave it there.</summary>
    Burst = 3,
}

public enum CardLook
{
    Alarm = 0,
    Heal = 1,
    Wait = 2,

    /// <summary>The hero can do nothing, and their card is pressed all the same.</summary>
    Rescue = 3,

    /// <summary>The same once it was pressed.</summary>
    Rescued = 4,

    /// <summary>Ice, water or paint: that the card leaves it on foes, or on how many it would burst. It asks for nothing: the player may wait for more.</summary>
    Burst = 5,
}
