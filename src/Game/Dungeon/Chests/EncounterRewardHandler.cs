using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Talvik.Encounters;
using Talvik.Navigation;

namespace Talvik.Chests;

/// <summary>The place of a room's chest, if it has one.</summary>
public sealed class EncounterRewardHandler : Behaviour
{
    /// <summary>The node that the party completes before the chest opens. Without one it opens right after the fight.</summary>
    [Authored] private PartyNavNode? _connectedNavNode;

    [Inject] private readonly EncounterService _encounterService = null!;

    private EncounterChest? _chest;

    public bool IsReached => _connectedNavNode?.IsCompleted ?? true;

    public void SpawnChests(EncounterConfig room)
    {
        if (!room.HasReward) return;
        _chest = room.EncounterReward.VisualChestPrefab!.Root.Copy(Object).Get<EncounterChest>()
            ?? throw new InvalidOperationException($"'{room.EncounterReward.VisualChestPrefab.AssetName}' is no chest.");
        _chest.SetConfig(new ChestConfig(_encounterService.EncounterID, room.EncounterReward.Loot ?? []));
    }

    /// <summary>Where there is no chest, the party does not stop.</summary>
    public void PassIfEmpty()
    {
        if (_chest == null) _connectedNavNode?.ForceTrigger();
    }

    public void Open() => _chest?.Open();
}
