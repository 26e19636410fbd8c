using System.Collections;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Common.Tween;
using Talvik.Encounters;
using Talvik.Inventory;
using Talvik.Presentation.Cameras;
using Talvik.Rewards;
using Talvik.UI;

namespace Talvik.Chests;

/// <summary>
/// Jumps out of a chest and flies into the bag, or to the card that it makes ready for the next fight. In between it may hang before the
/// player as a card that tells what it is good for. However it ends, it is given exactly once, unless the player has chosen another one.
/// </summary>
public sealed class EncounterLoot : Behaviour
{
    /// <summary>Shows the item where nobody has time for its card.</summary>
    [Authored] private Image? _icon;

    /// <summary>Tells how many there are, unless it is a single one.</summary>
    [Authored] private Label? _amount;

    [Authored(Required = true)] private AbstractViewModel<RewardItemModel> _card = null!;

    /// <summary>The card's size while it is still at the chest, or already at its goal.</summary>
    [Authored] private float _cardScale = 0.2f;

    /// <summary>Metres of the jump: ahead, and up.</summary>
    [Authored] private Vector2 _initialMovement;

    /// <summary>Powers to which the jump's eased value is raised: for the way ahead, and up.</summary>
    [Authored] private Vector2 _movementPower = Vector2.One;

    /// <summary>The jump out of the chest.</summary>
    [Authored] private TweenParameters _movementTween = new();

    /// <summary>The flight into the bag.</summary>
    [Authored] private TweenParameters _gatherTween = new();

    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;
    [Inject] private readonly ChestService _chestService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly CameraService _cameraService = null!;

    private ItemQuantity _item;
    private Ability? _charged;
    private bool _isShown, _isTaken, _isLeft;

    /// <summary>
    /// Where the card hangs, in pixels, how large, and how near it has come: 0 is at the chest or at its goal, 1 is there.
    /// </summary>
    private Vector2 _place;
    private float _size, _nearness;
    private Routine? _flight;

    public void SetItem(ItemQuantity item)
    {
        _item = item;
        var (type, icon) = item.Item.GetRewardIcon();
        _icon?.Sprite = _rewardIconAssets.GetIcon(type, icon);
        _amount?.ShowUnlessEmpty(item.Quantity > 1 ? $"x{item.Quantity}" : null);
    }

    /// <summary>It is no item, but makes a supercharge or the summon ready.</summary>
    /// <param name="isTaken">Whether it does so if the player never chooses between this one and others.</param>
    public void SetCharge(Ability ability, bool isTaken)
    {
        (_charged, _isLeft) = (ability, !isTaken);
        _icon?.Sprite = ability.Icon;
        _amount?.ShowUnlessEmpty(null);
    }

    /// <summary>Its card hangs before the player until it is taken.</summary>
    /// <param name="cards">All that hang there.</param>
    public void Show(RewardItemModel card, List<RewardItemModel> cards)
    {
        _isShown = true;
        (_place, _size) = LootCards.Place(card, cards);
        _icon?.Object.Active = false;
        _card.Object.Parent!.Active = true;
        _card.Model = card;
    }

    /// <summary>Into the bag with it.</summary>
    public void Take() => (_isTaken, _isLeft) = (true, false);

    /// <summary>The player has chosen another one.</summary>
    public void Leave()
    {
        _isLeft = true;
        Object.Destroy();
    }

    public IEnumerator MoveToCollectPoint()
    {
        var origin = Transform.Position;
        yield return TweenUtils.Tween(_movementTween, way =>
        {
            _nearness = MathF.Max(0, way);
            Transform.Position = origin + Transform.Forward * (_initialMovement.X * MathF.Pow(_nearness, _movementPower.X))
                + Transform.Up * (_initialMovement.Y * MathF.Pow(_nearness, _movementPower.Y));
        });
        while (_isShown && !_isTaken) yield return null;
        _amount?.Object.Active = false; // on their way into the bag numbers would run into each other
        origin = Transform.Position;
        yield return TweenUtils.Tween(_gatherTween, way =>
        {
            _nearness = 1 - Math.Clamp(way, 0, 1);
            var goal = _charged != null && _chestService.FindChargeTarget is { } find ? find(_charged) : _chestService.LootTargetPosition;
            Transform.Position = Vector3.Lerp(origin, goal, 1 - _nearness);
        });
        Object.Destroy();
    }

    protected override void OnCreated() =>
        Keep(_chestService.ObserveDungeonFinished.AsUnitObservable()
            .Merge(_chestService.ObserveBagOpened.Where(_ => _charged == null)) // which has no place in the bag
            .Subscribe(_ => Object.DestroyNow()));

    protected override void OnStarted() => _flight = Run(MoveToCollectPoint());

    /// <summary>A defeat hides the room and so ends the flight. After a revive it begins again, or the room would wait for ever.</summary>
    protected override void OnEnabled()
    {
        if (_flight is { Ended: true }) _flight = Run(MoveToCollectPoint());
    }

    protected override void OnPlacing()
    {
        if (!_isShown || _cameraService.MainCamera is not { } camera) return;
        var from = camera.View.ToScreen(Transform.Position);
        var holder = (UiRect)_card.Object.Parent!.Transform;
        holder.ScreenPosition = Vector2.Lerp(new Vector2(from.X, from.Y), _place, _nearness);
        holder.LocalScale = new Vector3(new Vector2(float.Lerp(_cardScale, _size, _nearness)), 1);
    }

    protected override void OnDestroyed()
    {
        if (_charged == null) _chestService.LootCollected(_item, _isShown);
        else if (!_isLeft) _charged.Recharge();
        _encounterService.ModifyLootAmountInScene(-1);
    }
}
