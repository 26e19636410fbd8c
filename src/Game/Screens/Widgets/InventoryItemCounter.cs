using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Audio;
using Talvik.Common.Tween;
using Talvik.Inventory;

namespace Talvik.Screens.Widgets;

/// <summary>How many of an item the player has. The number rolls when it changes in sight.</summary>
public sealed class InventoryItemCounter : Behaviour
{
    [Authored] private InventoryItemDefinition? _item;
    [Authored] private Image? _icon;
    [Authored(Required = true)] private Label _quantity = null!;

    /// <summary>Heard while the number rolls.</summary>
    [Authored] private AudioDefinition? _rollSound;

    [Inject] private readonly InventoryService _inventoryService = null!;
    [Inject("itemCounter")] private readonly TweenParameters _tweenParams = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService;

    private int? _currentQuantity, _trueQuantity;
    private Routine? _animation;
    private RollSound _ticks;

    protected override void OnCreated()
    {
        if (_item == null) return;
        _icon?.Sprite = _item.Icon;
        Keep(_inventoryService.ObserveItemQuantity(_item).Subscribe(quantity => CountTo(quantity, rolls: true)));
    }

    /// <summary>Hiding ends the roll, which must not leave a number that was never true.</summary>
    protected override void OnDisabled()
    {
        if (_trueQuantity is { } quantity) Show(quantity);
    }

    public void CountTo(int quantity, bool rolls)
    {
        if (quantity == _trueQuantity) return;
        _trueQuantity = quantity;
        _animation?.Stop();
        if (_currentQuantity is not { } from || !Runs || !rolls) Show(quantity);
        else _animation = Run(TweenUtils.Tween(_tweenParams, 0, 1, part => Roll((int)Math.Round(double.Lerp(from, quantity, part)))));
    }

    private void Roll(int quantity)
    {
        if (quantity != _currentQuantity) _ticks.Tick(_audioService, _rollSound);
        Show(quantity);
    }

    private void Show(int quantity)
    {
        _currentQuantity = quantity;
        _quantity.Text = quantity.ToString("N0", System.Globalization.CultureInfo.InvariantCulture);
    }
}
