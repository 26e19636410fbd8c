using Engine.Ui;

namespace Talvik.Screens.CombatHud;

/// <summary>A word on a hero's card.</summary>
/// <param name="IsLate">It is the best moment. The word gets the same edge as the sign over the foe.</param>
/// <param name="IsKept">The player has learned it, and reads it on the foe alone. The card still knows what it would advise.</param>
/// <param name="TimeLeft">As a share, if a clock runs beside it.</param>
/// <param name="Sign">What it is about, in a picture.</param>
public readonly record struct CardWord(string Text, CardLook Look, bool IsLate = false, bool IsKept = false, float? TimeLeft = null, Sprite? Sign = null);

/// <summary>What a card can speak about, the most important first. It says one thing at a time.</summary>
public enum CardTopic
{
    /// <summary>A press would set off a trap.</summary>
    Trap = 0,

    /// <summary>What a foe has done to this very hero. Only their own card answers it.</summary>
    Call = 1,

    /// <summary>A great blow that it answers.</summary>
    Blow = 2,

    /// <summary>Somebody whom it heals needs help.</summary>
    Need = 3,

    /// <summary>What sticks to some foes would burst.</summary>
    Burst = 4,

    /// <summary>A foe stands open to it.</summary>
    Opening = 5,
}

public enum CardLook
{
    Alarm = 0,
    Heal = 1,
    Wait = 2,
    Chance = 3,

    /// <summary>The hero can do nothing, and their card is pressed all the same.</summary>
    Rescue = 4,

    /// <summary>The same once it was pressed.</summary>
    Rescued = 5,

    /// <summary>As an alarm, but another card would do it better.</summary>
    Also = 6,

    /// <summary>It breaks a foe's shield.</summary>
    Break = 7,

    /// <summary>The same, but another card would do it better.</summary>
    AlsoBreak = 8,

    /// <summary>Ice, water or paint, and on how many foes it would burst. It asks for nothing: the player may wait for more.</summary>
    Burst = 9,
}
