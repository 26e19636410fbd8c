using Engine.Cameras;
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Chests;
using Talvik.Common.Maths;
using Talvik.Common.Streams;
using Talvik.Counters;
using Talvik.Dialogue;
using Talvik.Fight;
using Talvik.Navigation;
using Talvik.Parties;
using Talvik.Quests;
using Talvik.Roster;
using Talvik.Scenes;
using Talvik.UI;

namespace Talvik.Encounters;

/// <summary>
/// Leads a run from room to room; <see cref="Play"/> tells what happens in each. It ends the run once for each life of the party, and
/// whoever derives from it says what that means.
/// </summary>
public abstract class RoomLoop : Behaviour
{
    private const float PortalLift = 0.1f;

    /// <summary>Seconds from a great boss's fall to the first word about it.</summary>
    private const float AfterwordDelay = 0.6f;

    /// <summary>Seconds for which they look after their coins.</summary>
    private const float LossTime = 1.1f;

    /// <summary>Seconds for which a room stays in the picture after its last find or blow has fulfilled the quest.</summary>
    private const float JoyTime = 2.2f;

    /// <summary>Seconds in which the squad goes through the last portal.</summary>
    private const float PortalTime = 0.6f;

    /// <summary>The scene that the player comes back to after the run.</summary>
    [Authored(Required = true)] private SceneTemplate _returnScene = null!;

    /// <summary>Casts the effects of rooms, such as a shrine's healing.</summary>
    [Authored(Required = true)] private EncounterAbilitySet _encounterAbilitySet = null!;

    /// <summary>Shown when the next room cannot be loaded or a door leads to none, before the run ends as failed.</summary>
    [Authored(Required = true)] private SceneObject _deadEndNotice = null!;

    /// <summary>Real seconds for reading that notice.</summary>
    [Authored] private float _deadEndNoticeTime = 3;

    /// <summary>The room that is played when the scene is opened without a run.</summary>
    [Authored] private EncounterConfig? _testEncounter;

    [Inject] private readonly BossEntranceService _bossEntranceService = null!;
    [Inject] private readonly BossFallService _bossFallService = null!;
    [Inject] private readonly CameraSteps _cameras = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly EncounterLoaderService _encounterLoaderService = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly DialogueService _dialogueService = null!;
    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly NavigationService _navigationService = null!;
    [Inject] private readonly QuestService _questService = null!;
    [Inject] private readonly UIService _uiService = null!;
    [Inject] private readonly ChestService _chestService = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService = null;
    [Inject] private readonly SceneLoaderService _sceneLoaderService = null!;
    [Inject] private readonly EncounterPortalVFX _portalPrefab = null!;

    private Ability? _encounterEffectInstance;
    private CancellationTokenSource? _roomLeft;
    private double _joyEnd;

    /// <summary>All loot is in the bag, and what it was good for has been cheered at.</summary>
    private bool IsJoyOver => _encounterService.LootItemsInSceneValue == 0 && GameTime.Seconds >= _joyEnd;

    /// <summary>The run has ended, and the party is not revived.</summary>
    protected bool IsFinished { get; set; }

    /// <summary>Whether a portal opens at the exit of a run that has only one room.</summary>
    protected virtual bool LeavesFirstRoomByPortal => false;

    public void SetTestEncounter(EncounterConfig encounter) => _testEncounter = encounter;

    /// <summary>The run is over: its result has to be shown, before it goes home or back into the fight.</summary>
    protected abstract Task End(bool cleared);

    /// <returns>Whether the player has paid for a revive.</returns>
    protected Task<bool> ShowResult() => _chestService.ShowDungeonResult();

    /// <summary>The fight goes on where the party fell.</summary>
    protected void Revive()
    {
        _partyService.LocalPlayerPartyValue?.Revive();
        _encounterService.ToggleActiveEncounterScene(true);
        _chestService.HideRewardSummary();
        IsFinished = false;
    }

    protected void ReturnToHub() =>
        _sceneLoaderService.ChangeGameEnvironmentScene(_returnScene.AssetName, persistState: true, _chestService.HideRewardSummary);

    protected override void OnStarted()
    {
        _uiService.FadeToBlack(on: true, instant: true).Detach();
        _encounterService.ClearEvent(); // nobody casts before the first fight
        if (_testEncounter != null && _encounterService.CurrentEncounterValue == null)
            _encounterService.SetEncounter(_testEncounter, startNewEncounter: true);
        Keep(_encounterService.CurrentEncounter.Subscribe(room =>
        {
            var left = ThreadingUtils.Restart(ref _roomLeft);
            if (room != null) Play(room, left).Detach();
        }));
        Keep(_encounterService.ObserveEncounterEffectTriggered.Subscribe(_ =>
        {
            if (_encounterEffectInstance != null) _encounterAbilitySet.TryAbility(_encounterEffectInstance, target: null);
        }));
        Keep(_questService.ObserveFulfilled().Subscribe(_ =>
        {
            _partyService.LocalPlayerPartyValue?.Cheer(atLength: true);
            _joyEnd = GameTime.Seconds + JoyTime;
        }));
        Keep(_bossFallService.ObserveLastWord.Subscribe(last =>
        {
            if (_cameras.Main?.View.Forward is { } sight)
                _partyService.LocalPlayerPartyValue?.GatherAround(last.Blow.Target, sight.ToVector2XZ().SafeNormalise(), last.Hero);
        }));
        Keep(_partyService.ObservePlayerCharactersDead.Where(static dead => dead).Subscribe(_ => DungeonFinished(cleared: false)));
    }

    protected override void OnDestroyed()
    {
        ThreadingUtils.Stop(ref _roomLeft);
        _encounterLoaderService.CleanUpAllScenes();

        // The player may leave at any moment; the next scene must not inherit a black screen.
        _chestService.HideRewardSummary();
        _uiService.FadeToBlack(on: false, instant: true).Detach();
    }

    /// <summary>
    /// All that happens in a room. <see cref="NavigationService"/> leads the party from place to place meanwhile. The next room is played
    /// as soon as it is the current one.
    /// </summary>
    /// <param name="left">Cancelled when the party is in another room, or in none.</param>
    private async Task Play(EncounterConfig room, CancellationToken left)
    {
        if (await Load(room) is not { } scene)
        {
            await EndAtDeadEnd();
            return;
        }
        var entrance = _bossEntranceService.Enter(room.Event, left);
        await Enter(room, left);
        await WalkToFight(left);
        if (!_encounterService.IsEventComplete)
        {
            await entrance;
            await Talk(room.Dialogue, isAllThereIs: room.Event == null, left);
            await _bossEntranceService.ComeDown(left);
            await Fight(left);
        }
        if (!IsFinished) _partyService.LocalPlayerPartyValue?.CatchBreath();
        await Cheer(room, left);
        await TalkAfterwards(room, left);
        _partyService.LocalPlayerPartyValue?.WalkOn();
        await OpenChest(scene.Reward, left);
        var exit = await ChooseDoor(left);
        if (room.IsLast) await Win(room, exit, left);
        else await GoThrough(exit, left);
    }

    /// <summary>With its foes and its chest.</summary>
    private Task<EncounterSceneRoot?> Load(EncounterConfig room)
    {
        if (_partyService.LocalPlayerPartyValue is { } party) _characterService.StorePartyData(party);
        _encounterEffectInstance = _encounterAbilitySet.SetEncounterEffect(room.EncounterEffect);
        return _encounterLoaderService.LoadEncounter(room);
    }

    /// <summary>Into the first room through a portal, into any other in the dark.</summary>
    private async Task Enter(EncounterConfig room, CancellationToken left)
    {
        if (room == _encounterService.BaseEncounterValue)
        {
            var entrance = _navigationService.ActivePartyNode!;
            await Wait.Until(() => entrance.IsSquadInRange, left);
            CreatePortal(entrance);
            _encounterService.TriggerPortalInEvent();
        }
        _uiService.FadeToBlack(on: false, instant: false).Detach();
    }

    /// <summary>They need not arrive if it is over before. In a room that has no place for it, it begins at the exit.</summary>
    private async Task WalkToFight(CancellationToken left) => await Wait.Until(() => _encounterService.IsEventComplete
        || _navigationService.IsPartyAt(PartyNodeType.Event) || _navigationService.IsPartyAt(PartyNodeType.End), left);

    /// <summary>A quest brings the party here more than once, but nobody says the same words twice, unless a talk is all that the room has.</summary>
    private async Task Talk(DialogueGraph? words, bool isAllThereIs, CancellationToken left)
    {
        while (words?.NextTime != null && IsHeard(words)) words = words.NextTime;
        if (words != null && (isAllThereIs || !IsHeard(words)))
        {
            _uiService.CoverPlayerHud();
            await Wait.Answer(done => _dialogueService.SetDialogue(words, done));
            _valueTrackerService.UpdateValue(TrackerKeyConstants.HearTalk + words.AssetName, 1, updateSave: false);
        }
        left.ThrowIfCancellationRequested();
    }

    private bool IsHeard(DialogueGraph words) => _valueTrackerService.GetValue(TrackerKeyConstants.HearTalk + words.AssetName) > 0;

    /// <summary>Once the beaten boss lies there and has been cheered at. Whoever fell together with it gets up first.</summary>
    private async Task TalkAfterwards(EncounterConfig room, CancellationToken left)
    {
        if (room.Afterword == null) return;
        await Wait.Seconds(AfterwordDelay, left);
        await Wait.Until(() => !IsFinished, left);
        await Talk(room.Afterword, isAllThereIs: false, left);
    }

    /// <summary>Where nobody waits for them it is over at once.</summary>
    private async Task Fight(CancellationToken left)
    {
        _encounterService.TriggerEvent();
        await Wait.Until(() => _encounterService.IsEventComplete, left);
    }

    /// <summary>
    /// The way is free, but each hero jumps for joy before they walk on: once, or for as long as a boss is worth it. If the last thing that they
    /// saw was how something left with their coins, they look after it first.
    /// </summary>
    private async Task Cheer(EncounterConfig room, CancellationToken left)
    {
        if (room.Event == null || _partyService.LocalPlayerPartyValue is not { } party) return;
        if (_combatService.IsLootLost)
        {
            party.Mope(LossTime);
            await Wait.Seconds(LossTime, left);
        }
        else party.Cheer(atLength: room.Type is EncounterType.MiniBoss or EncounterType.Boss);
    }

    /// <summary>It stands on their way and opens when they have come to it. It stays closed if they find another way.</summary>
    private async Task OpenChest(EncounterRewardHandler? chest, CancellationToken left)
    {
        if (chest == null) return;
        chest.PassIfEmpty();
        await Wait.Until(() => chest.IsReached || _navigationService.IsPartyAt(PartyNodeType.End), left);
        if (chest.IsReached) chest.Open();
    }

    /// <summary>Where there are several, the player or the countdown chooses one once all loot is in the bag.</summary>
    private async Task<PartyNavNode> ChooseDoor(CancellationToken left)
    {
        await Wait.Until(() => _navigationService.ActivePartyNode is { NodeType: PartyNodeType.End }, left);
        return _navigationService.ActivePartyNode!;
    }

    /// <summary>Into the next room.</summary>
    private async Task GoThrough(PartyNavNode door, CancellationToken left)
    {
        await UntilAllIsDone(door, left);
        var next = _encounterLoaderService.GetNodeTransition(door);
        await _uiService.FadeToBlackOrBeReplaced(on: true);
        await Wait.Until(() => !IsFinished, left); // they may have fallen meanwhile
        _uiService.FadeToBlack(on: true, instant: true).Detach();
        _navigationService.SetActivePartyNode(null);
        _encounterService.SetEncounter(next, startNewEncounter: false);
        if (next == null) await EndAtDeadEnd();
    }

    /// <summary>Out of the last room through a portal.</summary>
    private async Task Win(EncounterConfig room, PartyNavNode exit, CancellationToken left)
    {
        if (room != _encounterService.BaseEncounterValue || LeavesFirstRoomByPortal)
        {
            CreatePortal(exit);
            await Wait.Until(() => exit.IsSquadInRange && IsJoyOver, left); // without them the player would look into an empty room
            _encounterService.TriggerPortalOutEvent();
            await Wait.Seconds(PortalTime, left);
        }
        await UntilAllIsDone(exit, left);
        _encounterService.SetEncounterComplete();
        DungeonFinished(cleared: true);
        _encounterService.RegisterSpawnPoint(null, null);
        _navigationService.SetActivePartyNode(null);
    }

    /// <summary>No loot may be left behind, and no joy cut short. A party that fell in the doorway goes on when it is revived.</summary>
    private async Task UntilAllIsDone(PartyNavNode exit, CancellationToken left) =>
        await Wait.Until(() => exit.IsCompleted && IsJoyOver && !IsFinished, left);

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

    private void CreatePortal(PartyNavNode node) =>
        _portalPrefab.Copy(node.Transform.Position + Vector3.UnitY * PortalLift, Quaternion.Identity, Object);

    /// <summary>Ends the run, once for each life of the party.</summary>
    private void DungeonFinished(bool cleared)
    {
        if (IsFinished) return;
        IsFinished = true;
        _chestService.DungeonFinished(cleared);
        _audioService?.DungeonFinished(cleared);
        End(cleared).Detach();
    }
}
