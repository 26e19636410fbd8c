namespace Talvik.Worlds;

/// <summary>The screen on which the player chooses a realm.</summary>
public sealed class WorldSelectionScreenModel
{
    public required Dictionary<WorldDefinition, WorldSelectPanelModel> WorldStates;

    /// <summary>Nothing else asks for the player's attention, so the screen may open the next world.</summary>
    public bool CanUnlock;
    public Action<WorldDefinition>? OnUnlockWorld;
}
