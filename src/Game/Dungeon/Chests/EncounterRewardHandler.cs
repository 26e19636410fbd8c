using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Encounters;
using Talvik.Navigation;

namespace Talvik.Chests;

/// <summary>Puts the room's chest where it stands, and opens it when the fight is over and the party has come.</summary>
public sealed class EncounterRewardHandler : Behaviour
{
    /// <summary>The node that the party completes before the chest opens. Without one it opens right after the fight.</summary>
    [Authored] private PartyNavNode? _connectedNavNode;

    [Inject] private readonly EncounterService _encounterService = null!;

    public List<EncounterChest> SpawnChests(EncounterConfig room)
    {
        if (!room.HasReward) return [];
        var chest = room.EncounterReward.VisualChestPrefab!.Root.Copy(Object).Get<EncounterChest>()
            ?? throw new InvalidOperationException($"'{room.EncounterReward.VisualChestPrefab.AssetName}' is no chest.");
        chest.SetConfig(new ChestConfig(_encounterService.EncounterID, room.EncounterReward.Loot ?? []));
        return [chest];
    }

    protected override void OnStarted()
    {
        var reached = _connectedNavNode?.ObserveNodeCompleted ?? Observable.Return(true);
        var eventComplete = _encounterService.ObserveEventComplete.DelayFrame(1, StreamTime.Delays);
        var chests = _encounterService.CurrentEncounter.DelayFrame(1, StreamTime.Delays).WhereNotNull().Take(1).Select(SpawnChests);
        Keep(Observable.CombineLatest(reached, eventComplete, chests, static (isReached, isOver, all) => isReached && isOver ? all : null)
            .WhereNotNull().Take(1).Subscribe(static all => all.ForEach(static chest => chest.Open())));
    }
}
