using System.Collections;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Tween;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Inventory;
using Talvik.Presentation.Cameras;
using Talvik.Rewards;
using Talvik.UI;

namespace Talvik.Chests;

/// <summary>
/// Jumps out of a chest and flies into the bag, or to the hero whom it helps. In between it may hang before the
/// player as a card that tells what it is good for. However it ends, it is given exactly once.
/// </summary>
public sealed class EncounterLoot : Behaviour
{
    /// <summary>What flies if there is no card: beside one it would look like something else that nobody explains.</summary>
    [Authored] private SceneObject? _body;

    /// <summary>Shows the item where nobody has time for its card.</summary>
    [Authored] private Image? _icon;

    /// <summary>Tells what it is, and how many there are.</summary>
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

    /// <summary>Seconds for which an item stays where its name can be read, if there are no cards to read.</summary>
    [Authored] private float _nameTime = 0.4f;

    /// <summary>The flight into the bag.</summary>
    [Authored] private TweenParameters _gatherTween = new();

    [Inject] private readonly RewardIconAssets _rewardIconAssets = null!;
    [Inject] private readonly ChestService _chestService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly CameraService _cameraService = null!;

    private ItemQuantity _item;
    private Find? _find;
    private Character? _helped;
    private bool _isShown, _isRead, _isTaken;

    /// <summary>
    /// Where the card hangs, in pixels, how large, and how near it has come: 0 is at the chest or at its goal, 1 is there.
    /// </summary>
    private Vector2 _place;
    private float _size, _nearness;
    private Routine? _flight;

    /// <param name="tile">Tells whose tokens they are, and how near they bring them.</param>
    /// <param name="isNamed">Not where cards hang before the player: the names beside them would lie on each other.</param>
    /// <param name="isBrief">Of many that fly at once only the best says more than how many there are.</param>
    public void SetItem(ItemQuantity item, RewardItemModel tile, bool isNamed, bool isBrief)
    {
        (_item, _isRead) = (item, isNamed);
        _icon?.Sprite = item.Item.GetIcon(_rewardIconAssets);
        _amount?.ShowUnlessEmpty(!isNamed ? null
            : isBrief ? item.Quantity > 1 ? $"x{item.Quantity}" : null
            : tile.Layout == RewardItemModel.RewardLayout.Character ? $"{tile.ShownName} {tile.TextAt(1)}"
            : item.Quantity > 1 ? $"{tile.Name} x{item.Quantity}" : tile.Name);
    }

    /// <summary>It is no item, but what the player has chosen.</summary>
    /// <param name="helped">To whom it flies. None stands for the summon.</param>
    public void SetFind(Find find, Character? helped)
    {
        (_find, _helped) = (find, helped);
        _icon?.Sprite = find.Icon;
        _amount?.ShowUnlessEmpty(null);
    }

    /// <summary>Its card hangs before the player until it is taken.</summary>
    /// <param name="cards">All that hang there.</param>
    public void Show(RewardItemModel card, List<RewardItemModel> cards)
    {
        _isShown = true;
        (_place, _size) = LootCards.Place(card, cards);
        _body?.Active = false;
        _icon?.Object.Active = false;
        _card.Object.Parent!.Active = true;
        _card.Model = card;
    }

    /// <summary>Into the bag with it.</summary>
    public void Take() => _isTaken = true;

    public IEnumerator MoveToCollectPoint()
    {
        var origin = Transform.Position;
        yield return TweenUtils.Tween(_movementTween, way =>
        {
            _nearness = MathF.Max(0, way);
            Transform.Position = origin + Transform.Forward * (_initialMovement.X * MathF.Pow(_nearness, _movementPower.X))
                + Transform.Up * (_initialMovement.Y * MathF.Pow(_nearness, _movementPower.Y));
        });
        if (_isRead) yield return new Pause(_nameTime);
        while (_isShown && !_isTaken) yield return null;
        _amount?.Object.Active = false; // on their way into the bag names would run into each other
        origin = Transform.Position;
        yield return TweenUtils.Tween(_gatherTween, way =>
        {
            _nearness = 1 - Math.Clamp(way, 0, 1);
            var goal = _find != null && _chestService.FindHelpedOnScreen is { } find ? find(_helped) : _chestService.LootTargetPosition;
            Transform.Position = Vector3.Lerp(origin, goal, 1 - _nearness);
        });
        Object.Destroy();
    }

    protected override void OnCreated() =>
        Keep(_chestService.ObserveDungeonFinished.AsUnitObservable()
            .Merge(_chestService.ObserveBagOpened.Where(_ => _find == null)) // which has no place in the bag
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
        if (_find == null) _chestService.LootCollected(_item, _isShown);
        else _find.Help(_helped);
        _encounterService.ModifyLootAmountInScene(-1);
    }
}
