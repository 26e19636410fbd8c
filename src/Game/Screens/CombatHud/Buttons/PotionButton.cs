using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Potions;

namespace Talvik.Screens.CombatHud;

/// <summary>A potion on the party's belt, with how often it can still be used.</summary>
public sealed class PotionButton : PlayerAbilityButton
{
    [Authored] private Label? _chargesRemainingText;
    [Authored] private Button? _button;

    /// <summary>Lies over a potion without charges, whose button takes no more presses.</summary>
    [Authored] private SceneObject? _usedUp;

    /// <summary>Seen while the potion heals whom a great blow is aimed at, or who is about to fall.</summary>
    [Authored] private SceneObject? _healing;

    private readonly SerialDisposable _potionChargesDisposables = new();
    private bool _rescues;

    /// <summary>Shows the slot's charges; without a slot the number is hidden.</summary>
    public void SetPotionSlot(PotionSlotTracker? slot) =>
        _potionChargesDisposables.Disposable = (slot?.ObserveCharges ?? Observable.Return(0)).Subscribe(charges =>
        {
            ShowCharges(charges);
            bool isUsedUp = slot != null && charges == 0;
            _button?.Interactable = !isUsedUp;
            _usedUp?.Active = isUsedUp;
        });

    /// <param name="isShown">Whether it answers a great blow.</param>
    public void ShowHealing(bool isShown) => _healing?.Active = isShown || _rescues;

    /// <summary>It heals somebody who is about to fall, and no card does.</summary>
    public void ShowRescue(bool isShown)
    {
        if (isShown == _rescues) return;
        _rescues = isShown;
        ShowHealing(isShown);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _potionChargesDisposables.Dispose();
    }

    private void ShowCharges(int charges)
    {
        if (_chargesRemainingText == null) return;
        _chargesRemainingText.Object.Active = charges > 0;
        if (charges > 0) _chargesRemainingText.Text = $"x{charges}";
    }
}
