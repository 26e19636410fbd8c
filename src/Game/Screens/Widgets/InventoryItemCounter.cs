using System.Globalization;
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

    /// <summary>It is only there while the player has any.</summary>
    [Authored] private bool _hidesNone;

    /// <summary>Heard while the number rolls.</summary>
    [Authored] private AudioDefinition? _rollSound;

    [Inject] private readonly InventoryService _inventoryService = null!;
    [Inject("itemCounter")] private readonly TweenParameters _tweenParams = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService;

    private int? _currentQuantity, _trueQuantity, _needed;
    private Routine? _animation;
    private RollSound _ticks;

    protected override void OnCreated()
    {
        if (_item == null) return;
        _icon?.Sprite = _item.Icon;
        Keep(_inventoryService.ObserveItemQuantity(_item).Subscribe(quantity => CountTo(quantity, rolls: true)));
    }

    /// <summary>
    /// Hiding ends the roll, which must not leave a number that was never true. Without an item the next number is told anew on showing.
    /// </summary>
    protected override void OnDisabled()
    {
        if (_trueQuantity is { } quantity) Show(quantity);
        if (_item == null) _trueQuantity = _currentQuantity = null;
    }

    /// <param name="needed">Writes "5/10" instead of "5".</param>
    public void CountTo(int quantity, bool rolls, int? needed = null)
    {
        if (quantity == _trueQuantity && needed == _needed) return;
        if (_hidesNone) Object.Active = quantity > 0;
        _needed = needed;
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
        _quantity.Text = _needed is { } needed ? $"{quantity}/{needed}" : quantity.ToString("N0", CultureInfo.InvariantCulture);
    }
}
