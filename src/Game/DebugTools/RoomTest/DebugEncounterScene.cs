using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Common.Objects;
using Talvik.Encounters;
using Talvik.Navigation;
using Talvik.Parties;
using Talvik.Scenes;

namespace Talvik.DebugTools.RoomTest;

/// <summary>Plays one room in a loop: in, fight, out, and again with everybody well.</summary>
public sealed class DebugEncounterScene : Behaviour
{
    /// <summary>The fight and the chest of the room.</summary>
    [Authored(Required = true)] private EncounterConfig _encounter = null!;

    [Inject] private readonly SceneLoaderService _sceneLoaderService = null!;
    [Inject] private readonly NavigationService _navigationService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private readonly CompositeDisposable _disposables = [];

    protected override void OnCreated()
    {
        _encounterService.SetEncounter(_encounter, startNewEncounter: true);
        Keep(_disposables);
        Keep(_navigationService.ObserveActivePartyNode.Subscribe(Follow));
        Keep(_encounterService.ObserveSpawnPosition.CombineLatest(_partyService.LocalPlayerParty, static (spawn, party) => (spawn, party))
            .DelayFrame(1, StreamTime.Delays).Subscribe(now => // all nodes have started by then
            {
                if (now.spawn.Exists() && now.party != null) Place(now.party, now.spawn);
            }));
    }

    private void Follow(PartyNavNode? node)
    {
        _encounterService.ClearEvent();
        if (!node.Exists()) return;
        _disposables.Clear();
        var completed = node.ObserveNodeCompleted.Where(static isDone => isDone).Take(1);
        if (node.NodeType == PartyNodeType.Event) _disposables.Add(completed.Subscribe(_ => _encounterService.TriggerEvent()));
        else if (node.NodeType == PartyNodeType.End) _disposables.Add(completed.Subscribe(_ => BeginAgain()));
    }

    private void BeginAgain()
    {
        foreach (var member in _partyService.LocalPlayerPartyValue!.Members) member.Stats.Recover();
        _sceneLoaderService.ReloadCurrentScene();
    }

    private void Place(Party party, Transform spawn)
    {
        _partyService.SetPartyTransform(new PartyTransform(spawn.Position, spawn.Rotation), instant: true);
        foreach (var member in party.Members)
            member.Movement.WarpTo(spawn.Position + party.Formation.GetPartyMemberOffset(party.Members, member));
        _encounterService.SetEncounterLoadingComplete(); // nodes watch the party only from then on
    }
}
