namespace Talvik.Abilities;

/// <summary>What has to be done about a great blow, and by whom. Cards and signs say it in a word.</summary>
public enum BlowAnswer
{
    /// <summary>Tanks make its maker dizzy.</summary>
    Stop = 0,

    /// <summary>Healers, or potions, heal whom it is aimed at.</summary>
    Heal = 1,

    /// <summary>Strikers strike its maker.</summary>
    Strike = 2,

    /// <summary>Nobody plays a card that strikes, whomever, until its maker is tired.</summary>
    Wait = 3,

    /// <summary>
    /// Either tanks stop it, and its maker stands open, or healers do, and everybody is mended: players choose what the squad needs.
    /// Each card says its own word.
    /// </summary>
    Either = 4,
}
