using System.Collections;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Common.Tween;
using Talvik.Encounters;
using Talvik.Inventory;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.UI;

namespace Talvik.Chests;

/// <summary>Jumps out of a chest and flies into the bag. However it ends, its item is counted exactly once.</summary>
public sealed class EncounterLoot : Behaviour
{
    /// <summary>Shows the item.</summary>
    [Authored] private Image? _icon;

    /// <summary>Says that a hero's face stands for their tokens.</summary>
    [Authored] private SceneObject? _token;

    /// <summary>Tells how many there are, unless it is a single one.</summary>
    [Authored] private Label? _amount;

    /// <summary>Names it where it lies long enough to be read.</summary>
    [Authored] private Label? _name;

    /// <summary>Metres of the jump: ahead, and up.</summary>
    [Authored] private Vector2 _initialMovement;

    /// <summary>Pixels of the icon's sides where it is the best of all, and where it is a face.</summary>
    [Authored] private float _bestSize, _faceSize;

    /// <summary>Powers to which the jump's eased value is raised: for the way ahead, and up.</summary>
    [Authored] private Vector2 _movementPower = Vector2.One;

    /// <summary>The jump out of the chest.</summary>
    [Authored] private TweenParameters _movementTween = new();

    /// <summary>The flight into the bag.</summary>
    [Authored] private TweenParameters _gatherTween = new();

    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly ChestService _chestService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;

    private ItemQuantity _item;
    private float _showTime;
    private Vector3? _place;
    private Routine? _flight;

    /// <param name="showTime">Seconds between the jump and the flight, for who wants to see what there is.</param>
    public void SetItem(ItemQuantity item, float showTime)
    {
        (_item, _showTime) = (item, showTime);
        var (type, icon) = item.Item.GetRewardIcon();
        _icon?.Sprite = _rewardIconAssets.GetIcon(type, icon);
        if (item.Item.Character is { } owner) ShowFace(owner);
        _amount?.ShowUnlessEmpty(item.Quantity > 1 ? $"x{item.Quantity}" : null);
        string? name = item.Item.Character is { } hero ? _characterService.NameOf(hero) : item.Item.GetName(_rewardIconAssets, item.Quantity);
        if (item.Item.InventoryItem is { Type: InventoryItemType.Potion } potion) name += $"\n{potion.Use}"; // or players would look for it on their cards
        _name?.ShowUnlessEmpty(showTime > 0 ? name : null);
    }

    /// <summary>It jumps to a place of its own instead of straight ahead.</summary>
    /// <param name="place">Seen from where it is now.</param>
    /// <param name="isBest">It is shown larger than the rest.</param>
    public void Display(Vector3 place, bool isBest)
    {
        _place = place;
        if (isBest) _icon?.Rect.Size = new Vector2(_bestSize);
    }

    public IEnumerator MoveToCollectPoint()
    {
        var origin = Transform.Position;
        var jump = _place ?? Transform.Forward * _initialMovement.X + Transform.Up * _initialMovement.Y;
        yield return TweenUtils.Tween(_movementTween, way => Transform.Position = origin
            + jump with { Y = 0 } * MathF.Pow(MathF.Max(0, way), _movementPower.X)
            + Vector3.UnitY * (jump.Y * MathF.Pow(MathF.Max(0, way), _movementPower.Y)));
        yield return new Pause(_showTime);
        _amount?.Object.Active = false; // on their way into the bag numbers and names would run into each other
        _name?.Object.Active = false;
        origin = Transform.Position;
        yield return TweenUtils.Tween(_gatherTween,
            way => Transform.Position = Vector3.Lerp(origin, _chestService.LootTargetPosition, Math.Clamp(way, 0, 1)));
        Object.Destroy();
    }

    protected override void OnCreated() => Keep(_chestService.ObserveDungeonFinished.Subscribe(_ => Object.DestroyNow()));

    protected override void OnStarted() => _flight = Run(MoveToCollectPoint());

    /// <summary>A defeat hides the room and so ends the flight. After a revive it begins again, or the room would wait for ever.</summary>
    protected override void OnEnabled()
    {
        if (_flight is { Ended: true }) _flight = Run(MoveToCollectPoint());
    }

    protected override void OnDestroyed()
    {
        _chestService.LootCollected(_item);
        _encounterService.ModifyLootAmountInScene(-1);
    }

    /// <summary>Whose tokens these are; unknown heroes are a mere shape.</summary>
    private void ShowFace(CharacterConfig owner)
    {
        _token?.Active = true;
        if (_icon == null) return;
        (_icon.Sprite, _icon.Rect.Size) = (owner.Icon, new Vector2(_faceSize));
        if (!_characterService.State(owner).Unlocked) _icon.Colour = Colour.Black;
    }
}
