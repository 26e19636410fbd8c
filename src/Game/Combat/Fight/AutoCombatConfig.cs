namespace Talvik.Fight;

/// <summary>What auto-play does for the player.</summary>
public struct AutoCombatConfig
{
    public bool AutoCastAbilities;
    public bool AutoCastSummonAbility;
    public bool AutoChooseDoor;
    public bool AutoSkipDialogue;
}
