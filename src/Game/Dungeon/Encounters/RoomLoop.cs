using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Chests;
using Talvik.Common.Objects;
using Talvik.Dialogue;
using Talvik.Navigation;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Scenes;
using Talvik.UI;

namespace Talvik.Encounters;

/// <summary>Leads a run from room to room: load, dialogue, fight, loot, door. It ends the run once for each life of the party.</summary>
public abstract class RoomLoop : Behaviour
{
    private const float PortalLift = 0.1f;

    /// <summary>The scene that the player comes back to after the run.</summary>
    [Authored(Required = true)] private SceneTemplate _returnScene = null!;

    /// <summary>Casts the effects of rooms, such as a shrine's healing.</summary>
    [Authored(Required = true)] private EncounterAbilitySet _encounterAbilitySet = null!;

    /// <summary>Shown when the next room cannot be loaded or a door leads to none, before the run ends as failed.</summary>
    [Authored(Required = true)] private SceneObject _deadEndNotice = null!;

    /// <summary>Real seconds for reading that notice.</summary>
    [Authored] private float _deadEndNoticeTime = 3;

    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly EncounterLoaderService _encounterLoaderService = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly DialogueService _dialogueService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly NavigationService _navigationService = null!;
    [Inject] private readonly UIService _uiService = null!;
    [Inject] private readonly DungeonService _dungeonService = null!;
    [Inject] private readonly ChestService _chestService = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService = null;
    [Inject] private readonly SceneLoaderService _sceneLoaderService = null!;
    [Inject] private readonly EncounterPortalVFX _portalPrefab = null!;

    private readonly CompositeDisposable _activeNodeDisposables = [], _teleportEffectDisposables = [];
    private Ability? _encounterEffectInstance;
    private EncounterConfig? _currentEncounter;

    /// <summary>The run has ended, and the party is not revived.</summary>
    protected bool IsFinished { get; set; }

    /// <summary>Whether a portal opens at the exit of a run that has only one room.</summary>
    protected virtual bool LeavesFirstRoomByPortal => false;

    /// <summary>Shows the result of the run.</summary>
    protected abstract void OnEnded(bool cleared);

    protected void ReturnToHub() =>
        _sceneLoaderService.ChangeGameEnvironmentScene(_returnScene.AssetName, persistState: true, _chestService.HideRewardSummary);

    protected override void OnStarted()
    {
        _uiService.FadeToBlack(on: true, instant: true).Detach();
        Keep(_encounterService.CurrentEncounter.Subscribe(room =>
        {
            _currentEncounter = room;
            if (room != null) LoadEncounter(room).Detach();
        }));
        var activeNode = _navigationService.ObserveActivePartyNode.Select(static node => node.Exists() ? node : null);
        Keep(activeNode.Subscribe(FollowNode));
        Keep(activeNode.CombineLatest(_encounterService.CurrentEncounter, static (node, room) => (node, room))
            .Subscribe(now => OpenPortals(now.node, now.room)));
        Keep(_encounterService.ObserveEncounterEffectTriggered.Subscribe(_ =>
        {
            if (_encounterEffectInstance != null) _encounterAbilitySet.TryAbility(_encounterEffectInstance, target: null);
        }));
        Keep(_partyService.ObservePlayerCharactersDead.Where(static dead => dead).Subscribe(_ => DungeonFinished(cleared: false)));
        Keep(_encounterService.ObserveEncounterComplete.Subscribe(_ => DungeonFinished(cleared: true)));

        // A run that was given up in the pause menu goes on until the loading screen covers it, and must not end a second time.
        Keep(_dungeonService.OnDungeonUpdated.Where(static update => update.Progress == DungeonProgress.Failed)
            .Subscribe(_ => IsFinished = true));
    }

    protected override void OnDestroyed()
    {
        _activeNodeDisposables.Dispose();
        _teleportEffectDisposables.Dispose();
        _encounterLoaderService.CleanUpAllScenes();

        // The player may leave at any moment; the next scene must not inherit a black screen.
        _chestService.HideRewardSummary();
        _uiService.FadeToBlack(on: false, instant: true).Detach();
    }

    private static Observable<bool> FirstTrue(Observable<bool> flag) => flag.Where(static isSet => isSet).Take(1);

    private async Task LoadEncounter(EncounterConfig room)
    {
        if (_partyService.LocalPlayerPartyValue is { } party) _characterService.StorePartyData(party);
        _encounterEffectInstance = _encounterAbilitySet.SetEncounterEffect(room.EncounterEffect);
        if (!await _encounterLoaderService.LoadEncounter(room)) await EndAtDeadEnd();
    }

    private void FollowNode(PartyNavNode? node)
    {
        _encounterService.ClearEvent();
        if (node == null || node.NodeType == PartyNodeType.Spawn) return;
        _activeNodeDisposables.Clear();
        if (node.NodeType == PartyNodeType.Event)
            _activeNodeDisposables.Add(FirstTrue(node.ObserveNodeCompleted).Subscribe(_ => BeginEvent()));
        else if (node.NodeType == PartyNodeType.End)
        {
            var mayLeave = node.ObserveNodeCompleted.CombineLatest(_encounterService.LootItemsInScene,
                static (done, loot) => done && loot <= 0);
            _activeNodeDisposables.Add(FirstTrue(mayLeave).Subscribe(_ => LeaveRoom(node).Detach()));
        }
    }

    private void BeginEvent()
    {
        if (_currentEncounter?.Dialogue is { } dialogue) _dialogueService.SetDialogue(dialogue, _encounterService.TriggerEvent);
        else _encounterService.TriggerEvent();
    }

    private async Task LeaveRoom(PartyNavNode exit)
    {
        if (!await UntilPlaying()) return;
        if (_currentEncounter is not { Transitions.Count: > 0 })
        {
            _encounterService.SetEncounterComplete();
            _encounterService.RegisterSpawnPoint(null, null);
            _navigationService.SetActivePartyNode(null);
            return;
        }
        var next = _encounterLoaderService.GetNodeTransition(exit);
        await _uiService.FadeToBlackOrBeReplaced(on: true);
        if (!await UntilPlaying()) return;
        _uiService.FadeToBlack(on: true, instant: true).Detach();
        _navigationService.SetActivePartyNode(null);
        _encounterService.SetEncounter(next, startNewEncounter: false);
        if (next == null) await EndAtDeadEnd();
    }

    /// <summary>A party that fell in the doorway goes on when it is revived.</summary>
    /// <returns>False when the player has gone home instead.</returns>
    private async Task<bool> UntilPlaying()
    {
        while (IsFinished && !IsDestroyed) await Wait.NextFrame();
        return !IsDestroyed;
    }

    private async Task EndAtDeadEnd()
    {
        if (IsDestroyed) return;
        _deadEndNotice.Active = true;
        await Wait.RealSeconds(_deadEndNoticeTime);
        if (IsDestroyed) return;
        _deadEndNotice.Active = false;
        _chestService.EnableRevives(false);
        DungeonFinished(cleared: false);
    }

    private void OpenPortals(PartyNavNode? node, EncounterConfig? room)
    {
        _teleportEffectDisposables.Clear();
        if (node == null || room == null) return;
        bool isFirstRoom = room == _encounterService.BaseEncounterValue;
        if (isFirstRoom && node.NodeType == PartyNodeType.Spawn)
        {
            _teleportEffectDisposables.Add(FirstTrue(node.ObserveSquadInRange).Subscribe(_ =>
            {
                CreatePortal(node);
                _encounterService.TriggerPortalInEvent();
                _uiService.FadeToBlack(on: false, instant: false).Detach();
            }));
        }
        else if (node.NodeType == PartyNodeType.Spawn)
        {
            // Not before the room's figures are built and the party stands in it.
            _teleportEffectDisposables.Add(_encounterService.EncounterLoadingComplete.Take(1)
                .Subscribe(_ => _uiService.FadeToBlack(on: false, instant: false).Detach()));
        }
        else if (node.NodeType == PartyNodeType.End && room.Transitions.Count == 0 && (!isFirstRoom || LeavesFirstRoomByPortal))
        {
            CreatePortal(node);
            _teleportEffectDisposables.Add(FirstTrue(node.ObserveSquadInRange).Subscribe(_ => _encounterService.TriggerPortalOutEvent()));
        }
    }

    private void CreatePortal(PartyNavNode node) =>
        _portalPrefab.Copy(node.Transform.Position + Vector3.UnitY * PortalLift, Quaternion.Identity, Object);

    /// <summary>Ends the run, once for each life of the party.</summary>
    private void DungeonFinished(bool cleared)
    {
        if (IsFinished) return;
        IsFinished = true;
        _chestService.DungeonFinished(cleared);
        _audioService?.DungeonFinished(cleared);
        OnEnded(cleared);
    }
}
