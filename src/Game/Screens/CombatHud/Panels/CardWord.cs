using Engine.Ui;

namespace Talvik.Screens.CombatHud;

/// <summary>What a hero's card says: an order in a word, an offer in a picture. For what foes ask cards have marks instead.</summary>
/// <param name="TimeLeft">As a share, if a clock runs beside it.</param>
/// <param name="Sign">The picture.</param>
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

    /// <summary>What a press would be worth now. It asks for nothing: the player may keep the card.</summary>
    Offer = 3,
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

    /// <summary>The crossed-out face of a foe whom the card would fell, with their number if there are several.</summary>
    Fells = 5,

    /// <summary>Ice, water or paint, with the number of foes on whom the card would burst it.</summary>
    Bursts = 6,
}
