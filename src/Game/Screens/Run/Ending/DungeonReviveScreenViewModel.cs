using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Chests;
using Talvik.Fight;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>The offer to pay for a revive. Quitting asks once more, since it loses the bag.</summary>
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

    /// <summary>What was wrong with the squad. It names the great blows that nobody stopped.</summary>
    [Authored(Required = true)] private Label _trouble = null!;

    [Inject] private readonly ChestService _chestService = null!;
    [Inject] private readonly DefeatService _defeatService = null!;

    private string _usualTrouble = "";

    protected override void OnStarted()
    {
        _usualTrouble = _trouble.Text;
        OnClick(_reviveButton, static model => model.OnRevive);
        OnClick(_confirmQuitButton, static model => model.OnDismiss);
        Keep(_quitButton.Clicked.Subscribe(_ => AskToQuit(true)));
        Keep(_cancelQuitButton.Clicked.Subscribe(_ => AskToQuit(false)));
        Keep(_chestService.ObserveReviveModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        _trouble.Text = _defeatService.BlowsTaken switch { 0 => _usualTrouble, 1 => "A red ring", var blows => $"{blows} red rings" };
        _reviveCost.Model = Model.ReviveCost;
        _currentLoot.Model = Model.CurrentLoot;
        _noItemsLayout.Active = Model.CurrentLoot.Count == 0;
        _reviveButton.Interactable = Model.ReviveCost.Owned >= Model.ReviveCost.Required;
        AskToQuit(false);
    }

    private void AskToQuit(bool asks) => (_reviveLayout.Active, _confirmLayout.Active) = (!asks, asks);
}
