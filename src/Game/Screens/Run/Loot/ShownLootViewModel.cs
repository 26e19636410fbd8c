using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Chests;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>
/// Takes the click that puts the loot into the bag, wherever it comes: the cards themselves are in flight. Where the player has to choose
/// one, each has a button of its own.
/// </summary>
public sealed class ShownLootViewModel : AbstractViewModel<ShownLootModel>
{
    [Authored(Required = true)] private Button _button = null!;

    /// <summary>From the left, each where its card hangs.</summary>
    [Authored(Required = true)] private Button[] _choices = [];

    /// <summary>Asks the player to choose.</summary>
    [Authored(Required = true)] private SceneObject _question = null!;

    [Inject] private readonly ChestService _chestService = null!;

    protected override void OnStarted()
    {
        OnClick(_button, static model => model.TakeClicked);
        foreach (var (i, choice) in _choices.Index()) OnClick(choice, model => model.Choices[i]);
        Keep(_chestService.ObserveShownLoot.Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        bool isChoice = Model.Choices.Count > 0;
        (_button.Object.Active, _question.Active) = (!isChoice, isChoice);
        foreach (var (i, choice) in _choices.Index()) choice.Object.Active = i < Model.Choices.Count;
    }
}
