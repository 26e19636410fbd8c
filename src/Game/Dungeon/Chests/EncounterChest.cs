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

    /// <summary>Seconds for which its loot lies there with its name before it flies into the bag. None for a chest like many others.</summary>
    [Authored] private float _showTime;

    /// <summary>Metres around and above it that stay in the picture until all its loot is in the bag.</summary>
    [Authored] private float _sightRadius = 1, _sightHeight = 1;

    /// <summary>The loot object of items whose rarity names none.</summary>
    [Authored(Required = true)] private EncounterLoot _fallbackLootRarityPrefab = null!;

    [Inject] private readonly ChestService _chestService = null!;
    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly CameraService _cameraService = null!;

    private bool _collected, _isOffered;
    private CameraTarget? _sight;

    public ChestConfig? ChestConfig { get; private set; }

    public bool IsOpen => _collected;

    /// <summary>A chest that was opened earlier in the run stands open and gives nothing.</summary>
    /// <param name="showTime">Seconds for which its loot lies there at least.</param>
    public void SetConfig(ChestConfig? config, float showTime = 0)
    {
        _showTime = MathF.Max(_showTime, showTime);
        if (config == null) return;
        ChestConfig = config;
        if (!_chestService.IsOpened(config.ChestID)) return;
        _collected = true;
        PlayOpening();
    }

    /// <summary>From now on a click opens it.</summary>
    public void Offer(Action clicked)
    {
        _isOffered = true;
        _chestService.OfferChest(new OfferedChestModel(Transform, () =>
        {
            Open();
            clicked();
        }));
    }

    public void Open()
    {
        if (_collected) return;
        _collected = true;
        Withdraw();
        if (ChestConfig != null)
        {
            _chestService.ChestOpened(ChestConfig, _cameraService.MainCamera?.View.ToScreen(Transform.Position) ?? Vector3.Zero);
            SpawnItems(ChestConfig.Loot).Detach();
        }
        PlayOpening();
    }

    /// <summary>A task, because a routine would end when a defeat hides the room, and the room would wait for its loot for ever.</summary>
    public async Task SpawnItems(List<ItemQuantity> loot)
    {
        var kinds = loot.GroupBy(static entry => entry.Item)
            .Select(static same => new ItemQuantity(same.Key, same.Sum(static entry => entry.Quantity))).ToList();
        _encounterService.ModifyLootAmountInScene(kinds.Count);
        _cameraService.Sights.Add(_sight = new CameraTarget { Place = Transform, Weight = 0, Radius = _sightRadius, Height = _sightHeight });
        await Wait.Seconds(_spawnDelay);
        if (IsDestroyed) return;
        var view = _cameraService.MainCamera?.View ?? new CameraView();
        if (_showTime > 0) kinds = [.. LootDisplay.BestFirst(kinds, _rewardIconAssets)];
        // The first piece jumps straight away from the camera, so that none comes to lie on another's number.
        var away = view.Forward;
        float first = MathF.Atan2(away.X, away.Z);
        for (int i = 0; i < kinds.Count; i++)
        {
            var template = kinds[i].Item.GetRarity(_rewardIconAssets)?.LootTemplate?.Root.Get<EncounterLoot>() ?? _fallbackLootRarityPrefab;
            var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, first + i * MathF.Tau / kinds.Count);
            var piece = template.Copy(Transform.Position, turn, Object);
            piece.SetItem(kinds[i], _showTime);
            if (_showTime > 0) piece.Display(LootDisplay.Place(i, Transform.Position, view), isBest: i == 0);
        }
        await Wait.Until(() => IsDestroyed || _encounterService.LootItemsInSceneValue == 0);
        LeaveSight();
    }

    /// <summary>A figure that is shown again, as after a revive, has forgotten that it was open.</summary>
    protected override void OnEnabled()
    {
        if (_collected) PlayOpening();
    }

    protected override void OnDestroyed()
    {
        LeaveSight();
        Withdraw();
    }

    private void Withdraw()
    {
        if (_isOffered) _chestService.OfferChest(null);
        _isOffered = false;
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
