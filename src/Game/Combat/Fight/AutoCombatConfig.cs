namespace Talvik.Fight;

/// <summary>What auto-play does for the player.</summary>
public struct AutoCombatConfig
{
    public bool AutoCastAbilities;
    public bool AutoCastSummonAbility;
    public bool AutoChooseDoor;
    public bool AutoSkipDialogue;

    /// <summary>The share of the party's mana that auto-play leaves to the player.</summary>
    public float ManaReserve;
}
