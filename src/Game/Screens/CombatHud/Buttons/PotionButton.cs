using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Encounters;
using Talvik.Potions;

namespace Talvik.Screens.CombatHud;

/// <summary>A potion on the party's belt, with how often it can still be used.</summary>
public sealed class PotionButton : PlayerAbilityButton
{
    [Authored] private Label? _chargesRemainingText;
    [Authored] private Button? _button;

    /// <summary>Lies over a potion without charges, whose button takes no more presses.</summary>
    [Authored] private SceneObject? _usedUp;

    /// <summary>Lies over a potion between two fights, when nobody drinks, and says so.</summary>
    [Authored] private SceneObject? _resting;

    /// <summary>Seen while the potion heals whom a great blow is aimed at, or who is about to fall.</summary>
    [Authored] private SceneObject? _healing;

    /// <summary>Tells what it does then.</summary>
    [Authored] private SceneObject? _tag;
    [Authored] private Label? _word;

    [Inject] private readonly EncounterService _encounterService = null!;

    private readonly SerialDisposable _potionChargesDisposables = new();
    private string? _answer, _rescue;

    /// <summary>Shows the slot's charges; without a slot the number is hidden.</summary>
    public void SetPotionSlot(PotionSlotTracker? slot) =>
        _potionChargesDisposables.Disposable = (slot?.ObserveCharges ?? Observable.Return(0))
            .CombineLatest(_encounterService.ObserveInEvent, static (charges, isFight) => (charges, isFight)).Subscribe(now =>
            {
                ShowCharges(now.charges);
                bool isUsedUp = slot != null && now.charges == 0;
                _button?.Interactable = now.isFight && !isUsedUp;
                _usedUp?.Active = isUsedUp;
                _resting?.Active = !now.isFight && !isUsedUp;
            });

    /// <param name="word">None if it does not answer a great blow.</param>
    public void ShowHealing(string? word)
    {
        _answer = word;
        ShowWord();
    }

    /// <param name="word">What it does for somebody who is about to fall, if no card does that.</param>
    public void ShowRescue(string? word)
    {
        _rescue = word;
        ShowWord();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _potionChargesDisposables.Dispose();
    }

    private void ShowWord()
    {
        string? word = _answer ?? _rescue;
        _healing?.Active = word != null;
        _tag?.Active = word != null;
        if (word != null) _word?.Text = word;
    }

    private void ShowCharges(int charges)
    {
        if (_chargesRemainingText == null) return;
        _chargesRemainingText.Object.Active = charges > 0;
        if (charges > 0) _chargesRemainingText.Text = $"x{charges}";
    }
}
