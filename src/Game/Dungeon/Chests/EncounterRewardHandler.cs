using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Talvik.Encounters;
using Talvik.Navigation;

namespace Talvik.Chests;

/// <summary>The place of a room's chest, if it has one.</summary>
public sealed class EncounterRewardHandler : Behaviour
{
    /// <summary>
    /// The node that the party completes before the chest opens by itself. It gives the player time to do it. Without one it opens right
    /// after the fight.
    /// </summary>
    [Authored] private PartyNavNode? _connectedNavNode;

    /// <summary>Seconds for which the loot lies there with its name at least, where nobody is in a hurry.</summary>
    [Authored] private float _showTime;

    [Inject] private readonly EncounterService _encounterService = null!;

    private EncounterChest? _chest;

    public bool IsReached => _connectedNavNode?.IsCompleted ?? true;

    public void SpawnChests(EncounterConfig room)
    {
        if (!room.HasReward) return;
        _chest = room.EncounterReward.VisualChestPrefab!.Root.Copy(Object).Get<EncounterChest>()
            ?? throw new InvalidOperationException($"'{room.EncounterReward.VisualChestPrefab.AssetName}' is no chest.");
        _chest.SetConfig(new ChestConfig(_encounterService.EncounterID, room.EncounterReward.Loot ?? []), _showTime);
    }

    /// <summary>From now on a click opens the chest. The party waits no longer than until somebody has, and not at all where there is none.</summary>
    public void Offer()
    {
        if (_chest is { IsOpen: false }) _chest.Offer(GoOn);
        else GoOn();
    }

    public void Open() => _chest?.Open();

    private void GoOn() => _connectedNavNode?.ForceTrigger();
}
