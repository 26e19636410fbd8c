/*
 * Shows the bag's contents while ChestService supplies a model, and closes by calling that model's
 * DismissClicked rather than by clearing Model itself.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Chests;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>The open bag, with what the run has gathered.</summary>
public sealed class CurrentDungeonLootScreenViewModel : AbstractViewModel<CurrentDungeonLootScreenModel>
{
    [Authored(Required = true)] private LootEntryPoolViewModel _items = null!;
    [Authored(Required = true)] private SceneObject _noItemsLayout = null!;
    [Authored(Required = true)] private Button _dismissButton = null!;

    [Inject] private readonly ChestService _chestService = null!;
    [Inject] private readonly UIService _uiService = null!;

    protected override void OnStarted()
    {
        OnClick(_dismissButton, static model => model.DismissClicked);
        Keep(_chestService.ObserveCurrentLootScreenModel().Subscribe(model => Model = model));
        // Hiding the player's HUD closes the bag as the button would. This can happen while no bag
        // is open, so Model may be null and nothing is called.
        Keep(_uiService.ObservePlayerHudHidden().Subscribe(_ => Model?.DismissClicked?.Invoke()));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        _items.Model = Model.CurrentLoot;
        // An empty bag is still shown, with this layout.
        _noItemsLayout.Active = Model.CurrentLoot.Count == 0;
    }
}
