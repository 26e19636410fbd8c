using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Chests;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>Takes the click that puts the loot into the bag, wherever it comes: the cards themselves are in flight.</summary>
public sealed class ShownLootViewModel : AbstractViewModel<ShownLootModel>
{
    [Authored(Required = true)] private Button _button = null!;

    [Inject] private readonly ChestService _chestService = null!;

    protected override void OnStarted()
    {
        OnClick(_button, static model => model.TakeClicked);
        Keep(_chestService.ObserveShownLoot.Subscribe(model => Model = model));
    }

    protected override void OnModelChanged() => ShowOrHide();
}
