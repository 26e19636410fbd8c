/*
 * Shows the offer that ChestService publishes, together with the bag's contents and an explanation
 * of the defeat. Each model that arrives fills the texts, cost and loot, and puts the offer back
 * in front of the question. Reviving and quitting only call the model's callbacks; this class
 * itself just switches between the two layouts.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Chests;
using Talvik.Fight;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>The offer to pay for a revive. Quitting asks whoever could pay once more, since it loses the bag.</summary>
public sealed class DungeonReviveScreenViewModel : AbstractViewModel<DungeonReviveScreenModel>
{
    [Authored(Required = true)] private ItemCostViewModel _reviveCost = null!;
    [Authored(Required = true)] private LootEntryPoolViewModel _currentLoot = null!;

    /// <summary>Shown in place of the loot while there is none.</summary>
    [Authored(Required = true)] private SceneObject _noItemsLayout = null!;

    /// <summary>The offer, and the question whether to quit.</summary>
    [Authored(Required = true)] private SceneObject _reviveLayout = null!, _confirmLayout = null!;
    [Authored(Required = true)] private Button _reviveButton = null!, _quitButton = null!;
    [Authored(Required = true)] private Button _cancelQuitButton = null!, _confirmQuitButton = null!;

    /// <summary>What hurt the squad most, and what would have spared it that.</summary>
    [Authored(Required = true)] private Label _trouble = null!, _needed = null!;

    [Inject] private readonly ChestService _chestService = null!;
    [Inject] private readonly DefeatService _defeatService = null!;

    protected override void OnStarted()
    {
        OnClick(_reviveButton, static model => model.OnRevive);
        OnClick(_confirmQuitButton, static model => model.OnDismiss);
        // The revive button's state tells whether the player could pay. If so, the question comes
        // first and its own button dismisses; if not, there is nothing to reconsider and the
        // dismissal runs at once.
        Keep(_quitButton.Clicked.Subscribe(_ =>
        {
            if (_reviveButton.Interactable) AskToQuit(true);
            else Model?.OnDismiss?.Invoke();
        }));
        Keep(_cancelQuitButton.Clicked.Subscribe(_ => AskToQuit(false)));
        Keep(_chestService.ObserveReviveModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        (_trouble.Text, _needed.Text) = Describe(_defeatService.Worst);
        _reviveCost.Model = Model.ReviveCost;
        _currentLoot.Model = Model.CurrentLoot;
        _noItemsLayout.Active = Model.CurrentLoot.Count == 0;
        // The exact price is enough: with 5 required, 5 owned enables the button and 4 does not.
        // Quitting reads this flag too.
        _reviveButton.Interactable = Model.ReviveCost.Owned >= Model.ReviveCost.Required;
        // The question may still be open from the last model, so the offer is restored here.
        AskToQuit(false);
    }

    /// <summary>
    /// Lack of mana is tested first and hides the other causes. Otherwise the answer that the blow
    /// called for picks both texts, and answers without a case of their own count as red rings.
    /// </summary>
    private static (string Trouble, string Needed) Describe(Harm worst)
    {
        if (worst.IsTooDear) return ("No mana for the right card", "A sip kept for the next ring");
        var (rings, who) = worst.Answer switch
        {
            null => ("Many small hits", "Tea or a potion, sooner"),
            BlowAnswer.Heal => ("Green rings", "A Healer"),
            BlowAnswer.Strike => ("Purple rings", "A DPS hero"),
            BlowAnswer.Either => ("Red and green rings", "A Tank or a Healer"),
            BlowAnswer.Wait => ("Cards pressed too soon", "Patience"),
            _ => ("Red rings", "A Tank"),
        };
        // A storm replaces only the trouble; the advice still follows the answer. A storm blow
        // with Heal gives "The storm went on" and "A Healer at", then the quoted word for Heal.
        // Without an answer there is no word to quote.
        return (worst.IsOfStorm ? "The storm went on" : rings,
            worst.Answer is { } answer ? $"{who} at \"{GreatBlows.WordFor(answer)}\"" : who);
    }

    private void AskToQuit(bool asks) => (_reviveLayout.Active, _confirmLayout.Active) = (!asks, asks);
}
