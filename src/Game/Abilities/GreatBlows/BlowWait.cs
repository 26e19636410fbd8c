namespace Talvik.Abilities;

/// <summary>What a great blow still waits for before it begins.</summary>
internal enum BlowWait
{
    Nothing = 0,

    /// <summary>It recharges, or another great blow of the fight comes first.</summary>
    Turn = 1,

    /// <summary>Somebody has yet to lose health, or to call it.</summary>
    Occasion = 2,

    /// <summary>No hero has anything ready against it.</summary>
    Card = 3,

    /// <summary>Players were just told to do something else.</summary>
    Calm = 4,
}
