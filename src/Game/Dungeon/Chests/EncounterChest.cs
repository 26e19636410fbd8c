using Engine.Cameras;
using Engine.Content;
using Engine.Figures;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Talvik.Common.Tween;
using Talvik.Encounters;
using Talvik.Inventory;
using Talvik.Navigation;
using Talvik.Parties;
using Talvik.Presentation.Cameras;
using Talvik.Rewards;

namespace Talvik.Chests;

/// <summary>A chest in a room. It opens once and throws out one piece of loot for each kind of item.</summary>
public sealed class EncounterChest : Behaviour
{
    /// <summary>Is given the trigger "Open".</summary>
    [Authored] private Animator? _animator;

    /// <summary>Played with the opening, besides the animator's clip.</summary>
    [Authored] private AbstractTweener? _openAnimation;

    /// <summary>Seconds from the opening until the loot appears.</summary>
    [Authored] private float _spawnDelay;

    /// <summary>Metres around and above it that stay in the picture until all its loot is in the bag.</summary>
    [Authored] private float _sightRadius = 1, _sightHeight = 1;

    /// <summary>Seconds for which its best find can be read, and for each other card besides.</summary>
    [Authored] private float _readTime = 2, _cardReadTime = 0.8f;

    /// <summary>The loot object of items whose rarity names none.</summary>
    [Authored(Required = true)] private EncounterLoot _fallbackLootRarityPrefab = null!;

    [Inject] private readonly ChestService _chestService = null!;
    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly NavigationService _navigationService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private bool _collected;
    private CameraTarget? _sight;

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
            if (room is { IsLast: true }) ChestConfig.Loot = [.. ChestConfig.Loot, .. _chestService.DrawPay(ChestConfig.Loot)];
            _chestService.ChestOpened(ChestConfig, _cameraService.MainCamera?.View.ToScreen(Transform.Position) ?? Vector3.Zero);
            SpawnItems(ChestConfig.Loot, isShown: true, FindCharge(room?.Type)).Detach();
        }
        PlayOpening();
    }

    /// <summary>A task, because a routine would end when a defeat hides the room, and the room would wait for its loot for ever.</summary>
    /// <param name="isShown">Whether the player is given time to read what it is.</param>
    /// <param name="charge">What it makes ready besides.</param>
    public async Task SpawnItems(List<ItemQuantity> loot, bool isShown, RewardItemModel? charge = null)
    {
        var kinds = LootCards.BestFirst(loot.GroupBy(static entry => entry.Item)
            .Select(static same => new ItemQuantity(same.Key, same.Sum(static entry => entry.Quantity))), _rewardIconAssets).ToList();
        int count = kinds.Count + (charge == null ? 0 : 1);
        var tiles = kinds.ConvertAll(_chestService.Preview);
        var cards = isShown ? LootCards.Choose(charge == null ? tiles : [charge, .. tiles]) : [];
        _encounterService.ModifyLootAmountInScene(count);
        _sight = new CameraTarget { Place = Transform, Weight = 0, Radius = _sightRadius, Height = _sightHeight };
        _cameraService.Sights.Add(_sight);
        await Wait.Seconds(_spawnDelay);
        if (IsDestroyed) return;
        // The first piece jumps straight away from the camera, so that none comes to lie on another's number.
        var away = (_cameraService.MainCamera?.View ?? new CameraView()).Forward;
        float first = MathF.Atan2(away.X, away.Z);
        List<EncounterLoot> pieces = [];
        foreach (var (kind, tile) in kinds.Zip(tiles))
        {
            var template = kind.Item.GetRarity(_rewardIconAssets)?.LootTemplate?.Root.Get<EncounterLoot>() ?? _fallbackLootRarityPrefab;
            Throw(template, tile).SetItem(kind);
        }
        if (charge?.Ready is { } ready) Throw(_fallbackLootRarityPrefab, charge).SetCharge(ready);
        if (cards.Count > 0) await LetRead(cards.Count);
        foreach (var piece in pieces.Where(static piece => !piece.IsDestroyed)) piece.Take();
        await Wait.Until(() => IsDestroyed || _encounterService.LootItemsInSceneValue == 0);
        LeaveSight();

        EncounterLoot Throw(EncounterLoot template, RewardItemModel tile)
        {
            var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, first + pieces.Count * MathF.Tau / count);
            var piece = template.Copy(Transform.Position, turn, Object);
            if (cards.Contains(tile)) piece.Show(tile, cards);
            pieces.Add(piece);
            return piece;
        }
    }

    /// <summary>A figure that is shown again, as after a revive, has forgotten that it was open.</summary>
    protected override void OnEnabled()
    {
        if (_collected) PlayOpening();
    }

    protected override void OnDestroyed() => LeaveSight();

    /// <summary>For the next fight, and in every run: treasure makes a hero's supercharge ready, and a mini-boss the summon.</summary>
    private RewardItemModel? FindCharge(EncounterType? room) =>
        room is EncounterType.Treasure or EncounterType.MiniBoss
        && _partyService.LocalPlayerPartyValue?.FindCharge(summonFirst: room == EncounterType.MiniBoss) is { } ready
            ? new RewardItemModel(ready) : null;

    /// <summary>Until the player clicks, or has had time for all of it.</summary>
    private async Task LetRead(int cards)
    {
        bool isTaken = false;
        double end = GameTime.Seconds + _readTime + cards * _cardReadTime;
        _chestService.ShowLoot(new ShownLootModel(() =>
        {
            isTaken = true;
            // Nobody has to wait any longer.
            if (_navigationService.ActivePartyNode is { NodeType: not PartyNodeType.End } node) node.ForceTrigger();
        }));
        await Wait.Until(() => isTaken || IsDestroyed || _encounterService.LootItemsInSceneValue == 0 || GameTime.Seconds >= end);
        _chestService.ShowLoot(null);
    }

    private void LeaveSight()
    {
        if (_sight != null) _cameraService.Sights.Remove(_sight);
        _sight = null;
    }

    private void PlayOpening()
    {
        _animator?.States.SetTrigger("Open");
        _openAnimation?.Play();
    }
}
