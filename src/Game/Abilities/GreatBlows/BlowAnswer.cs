namespace Talvik.Abilities;

/// <summary>What has to be done about a great blow. Cards and signs say it in a word.</summary>
public enum BlowAnswer
{
    /// <summary>Make its maker dizzy.</summary>
    Stop = 0,

    /// <summary>Heal whom it is aimed at. Who makes its maker dizzy stops it too.</summary>
    Heal = 1,

    /// <summary>Strike its maker with any ability.</summary>
    Strike = 2,

    /// <summary>Strike its maker with no ability until it is tired.</summary>
    Wait = 3,
}
