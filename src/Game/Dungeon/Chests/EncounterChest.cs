using Engine.Content;
using Engine.Figures;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Talvik.Audio;
using Talvik.Common.Tween;
using Talvik.Encounters;
using Talvik.Inventory;
using Talvik.Navigation;
using Talvik.Presentation.Cameras;
using Talvik.Rewards;
using Talvik.Time;

namespace Talvik.Chests;

/// <summary>
/// A chest in a room. It opens once and throws out one piece of loot for each kind of item. The other half of the class lets the
/// player choose what it holds besides.
/// </summary>
public sealed partial class EncounterChest : Behaviour
{
    /// <summary>Names of things that fly at once and can still be read beside each other.</summary>
    private const int MostNames = 2;

    /// <summary>Is given the trigger "Open".</summary>
    [Authored] private Animator? _animator;

    /// <summary>Played with the opening, besides the animator's clip.</summary>
    [Authored] private AbstractTweener? _openAnimation;

    /// <summary>Seconds from the opening until the loot appears.</summary>
    [Authored] private float _spawnDelay;

    /// <summary>Metres around and above it that stay in the picture until all its loot is in the bag.</summary>
    [Authored] private float _sightRadius = 1, _sightHeight = 1;

    /// <summary>Seconds for which its finds can be read, and for each card besides.</summary>
    [Authored] private float _readTime = 2, _cardReadTime = 0.8f;

    /// <summary>
    /// Whether all that it holds deserves a look. Of other chests most is picked up on the way.
    /// </summary>
    [Authored] private bool _isGrand;

    /// <summary>Heard as its greatest prize comes up, alone and after all the rest. A chest without it shows everything at once.</summary>
    [Authored] private AudioDefinition? _prizeSound;

    /// <summary>Seconds for which the sound rises, and for which the prize can then be looked at.</summary>
    [Authored] private float _prizeDelay = 0.4f, _prizeTime = 3;

    /// <summary>The loot object of items whose rarity names none.</summary>
    [Authored(Required = true)] private EncounterLoot _fallbackLootRarityPrefab = null!;

    [Inject] private readonly ChestService _chestService = null!;
    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly NavigationService _navigationService = null!;
    [Inject] private readonly TimeService _timeService = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService;

    private bool _collected;

    public ChestConfig? ChestConfig { get; private set; }

    /// <summary>A chest that was opened earlier in the run stands open and gives nothing.</summary>
    public void SetConfig(ChestConfig? config)
    {
        if (config == null) return;
        ChestConfig = config;
        if (!_chestService.IsOpened(config.ChestID)) return;
        _collected = true;
        PlayOpening();
    }

    public void Open()
    {
        if (_collected) return;
        _collected = true;
        if (ChestConfig != null)
        {
            var room = _encounterService.CurrentEncounterValue;
            if (room is { IsLast: true }) ChestConfig.Loot = _chestService.FillLastChest(ChestConfig.Loot);
            _chestService.ChestOpened(ChestConfig, _cameraService.MainCamera?.View.ToScreen(Transform.Position) ?? Vector3.Zero);
            SpawnItems(ChestConfig.Loot, isShown: true,
                room != null && _partyService.LocalPlayerPartyValue is { } party
                    ? _chestService.OfferFinds(room, party, _treats, _lunch) : []).Detach();
        }
        PlayOpening();
    }

    /// <summary>A task, because a routine would end when a defeat hides the room, and the room would wait for its loot for ever.</summary>
    /// <param name="isShown">Whether the player is given time to read what it is. In a fight a sign has just named it.</param>
    /// <param name="finds">What it holds besides: the player chooses one.</param>
    public async Task SpawnItems(List<ItemQuantity> loot, bool isShown, List<Find>? finds = null)
    {
        var kinds = LootCards.BestFirst(loot.GroupBy(static entry => entry.Item)
            .Select(static same => new ItemQuantity(same.Key, same.Sum(static entry => entry.Quantity))), _rewardIconAssets).ToList();
        var tiles = kinds.ConvertAll(_chestService.Preview);
        var prize = isShown && _prizeSound != null ? LootCards.FindPrize(tiles, kinds, _chestService.Squad) : null;
        var worthy = tiles.Where((tile, i) => tile != prize && (_isGrand || LootCards.IsNews(kinds[i], tile))).ToList();
        var cards = isShown && worthy.Count > 0 ? LootCards.Choose(worthy) : [];
        _encounterService.ModifyLootAmountInScene(kinds.Count + (finds is [_, ..] ? 1 : 0));
        var sight = _cameraService.KeepInSight(Transform, _sightRadius, _sightHeight);
        Keep(sight);
        await Wait.Seconds(_spawnDelay);
        if (IsDestroyed) return;
        var pieces = Enumerable.Range(0, kinds.Count).Where(i => tiles[i] != prize).Select(i => ThrowKind(i, cards)).ToList();
        if (cards.Count > 0) await LetRead(_readTime + cards.Count * _cardReadTime);
        foreach (var piece in pieces.Where(static piece => !piece.IsDestroyed)) piece.Take();
        if (prize != null)
        {
            await Wait.Until(() => IsDestroyed || pieces.TrueForAll(static piece => piece.IsDestroyed));
            if (IsDestroyed) return;
            _audioService?.PlaySFX(_prizeSound);
            await Wait.Seconds(_prizeDelay);
            if (IsDestroyed) return;
            prize.IsGreatest = true;
            var piece = ThrowKind(tiles.IndexOf(prize), [prize]);
            await LetRead(_prizeTime);
            if (!piece.IsDestroyed) piece.Take();
        }
        if (IsDestroyed) return; // the run was given up meanwhile
        if (finds is [_, ..])
        {
            await Wait.Until(() => IsDestroyed || _encounterService.LootItemsInSceneValue <= 1); // nothing flies behind the cards
            await LetChoose(finds);
        }
        else if (isShown) GoOn();
        await Wait.Until(() => IsDestroyed || _encounterService.LootItemsInSceneValue == 0);
        sight.Dispose();

        EncounterLoot ThrowKind(int i, List<RewardItemModel> shown)
        {
            var template = kinds[i].Item.GetRarity(_rewardIconAssets)?.LootTemplate?.Root.Get<EncounterLoot>() ?? _fallbackLootRarityPrefab;
            var piece = Throw(template, (float)i / kinds.Count, tiles[i], shown);
            piece.SetItem(kinds[i], tiles[i], isNamed: isShown && shown.Count == 0, isBrief: i > 0 && kinds.Count > MostNames);
            return piece;
        }
    }

    /// <summary>A figure that is shown again, as after a revive, has forgotten that it was open.</summary>
    protected override void OnEnabled()
    {
        if (_collected) PlayOpening();
    }

    /// <summary>The first piece jumps straight away from the camera, so that none comes to lie on another's number.</summary>
    /// <param name="turn">The part of a full turn by which it jumps beside the first one.</param>
    private EncounterLoot Throw(EncounterLoot template, float turn, RewardItemModel? tile, List<RewardItemModel> cards)
    {
        var away = (_cameraService.MainCamera?.View ?? new CameraView()).Forward;
        var piece = template.Copy(
            Transform.Position, Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(away.X, away.Z) + turn * MathF.Tau), Object);
        if (tile != null && cards.Contains(tile)) piece.Show(tile, cards);
        return piece;
    }

    /// <summary>Until the player clicks, or has had so much time. Nobody reads faster because the game does.</summary>
    private async Task LetRead(float seconds)
    {
        bool isTaken = false;
        double end = _timeService.PlayedSeconds + seconds;
        _partyService.LocalPlayerPartyValue?.LookAt(Transform.Position);
        _chestService.ShowLoot(new ShownLootModel(() => isTaken = true, Choices: []));
        await Wait.Until(() => isTaken || IsDestroyed || _encounterService.LootItemsInSceneValue == 0 || _timeService.PlayedSeconds >= end);
        _chestService.ShowLoot(null);
    }

    /// <summary>Nobody has to wait any longer: what still flies comes after them.</summary>
    private void GoOn()
    {
        _partyService.LocalPlayerPartyValue?.WalkOn();
        if (_navigationService.ActivePartyNode is not { NodeType: not PartyNodeType.End } node) return;
        if (node.ConnectedNodes is [var next]) _navigationService.SetActivePartyNode(next);
        else node.ForceTrigger();
    }

    private void PlayOpening()
    {
        _animator?.States.SetTrigger("Open");
        _openAnimation?.Play();
    }
}
