using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Scenes;
using R3;
using Talvik.Common.Objects;
using Talvik.Navigation;
using Talvik.Parties;
using Talvik.Scenes;

namespace Talvik.Encounters;

// STAND-IN: the loop that leads a party through all rooms of a run, with dialogues, loot, portals and the end
/// <summary>Opens a room, puts the party into it and lets the fight begin when everybody has arrived.</summary>
public sealed class EncounterHandler : Behaviour
{
    /// <summary>Where a party begins that is on no run.</summary>
    [Authored] private EncounterConfig? _testEncounter;

    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly NavigationService _navigationService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private readonly CompositeDisposable _activeNodeDisposables = [];
    private Scene? _room;

    protected override void OnStarted()
    {
        if (_testEncounter != null && _encounterService.CurrentEncounterValue == null) _encounterService.SetEncounter(_testEncounter, startNewEncounter: true);
        Keep(_encounterService.CurrentEncounter.Subscribe(room =>
        {
            if (room?.Scene != null) Enter(room.Scene).Detach();
        }));
        Keep(_navigationService.ObserveActivePartyNode.Subscribe(Follow));
    }

    protected override void OnDestroyed()
    {
        _activeNodeDisposables.Dispose();
        if (_room is { IsLoaded: true }) GameLoop.Current.Scenes.Unload(_room).Detach();
    }

    private void Follow(PartyNavNode? node)
    {
        _encounterService.ClearEvent();
        _activeNodeDisposables.Clear();
        if (node?.NodeType == PartyNodeType.Event)
            _activeNodeDisposables.Add(node.ObserveNodeCompleted.Where(static completed => completed).Take(1).Subscribe(_ => _encounterService.TriggerEvent()));
    }

    private async Task Enter(SceneTemplate room)
    {
        _room = await GameLoop.Current.Scenes.Load(room.AssetName, Container);
        await FigureLoading.UntilBuilt(_room.Roots);
        await Wait.Until(() => _encounterService.SpawnPositionValue.Exists() && _partyService.LocalPlayerPartyValue != null);
        var entrance = _encounterService.SpawnPositionValue!;
        _partyService.SetPartyTransform(new PartyTransform(entrance.Position, entrance.Rotation), instant: true);
        foreach (var member in _partyService.LocalPlayerPartyValue!.Members)
            member.Movement.WarpTo(_partyService.LocalPlayerPartyValue.GetPartyMemberPosition(member).Position);
        _encounterService.SetEncounterPartyInitialised();
        _encounterService.SetEncounterLoadingComplete();
    }
}
