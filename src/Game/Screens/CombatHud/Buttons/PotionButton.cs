using Engine.Content;
using Engine.Ui;
using R3;
using Talvik.Potions;

namespace Talvik.Screens.CombatHud;

/// <summary>A potion on the party's belt, with how often it can still be used.</summary>
public sealed class PotionButton : PlayerAbilityButton
{
    [Authored] private Label? _chargesRemainingText;

    private readonly SerialDisposable _potionChargesDisposables = new();

    /// <summary>Shows the slot's charges; without a slot the number is hidden.</summary>
    public void SetPotionSlot(PotionSlotTracker? slot) =>
        _potionChargesDisposables.Disposable = (slot?.ObserveCharges ?? Observable.Return(0)).Subscribe(ShowCharges);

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
