using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Chests;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>
/// Takes the click that puts the loot into the bag, wherever it comes: the cards themselves are in flight. Where the player has to choose
/// one, it holds the cards as well.
/// </summary>
public sealed class ShownLootViewModel : AbstractViewModel<ShownLootModel>
{
    /// <summary>Seconds for which nobody has read yet what there is to choose: a click then was meant for the fight.</summary>
    private const float Unread = 0.5f;

    [Authored(Required = true)] private Button _button = null!;

    [Authored(Required = true)] private FindPoolViewModel _choices = null!;

    /// <summary>Of the choices.</summary>
    [Authored(Required = true)] private CanvasGroup _pointer = null!;

    /// <summary>Asks the player to choose.</summary>
    [Authored(Required = true)] private SceneObject _question = null!;

    [Inject] private readonly ChestService _chestService = null!;

    private double _shownAt;

    protected override void OnStarted()
    {
        OnClick(_button, static model => model.TakeClicked);
        Keep(_chestService.ObserveShownLoot.Subscribe(model => Model = model));
    }

    protected override void OnFrame() => _pointer.BlocksPointer = GameTime.RealSeconds >= _shownAt + Unread;

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        (_shownAt, _pointer.BlocksPointer) = (GameTime.RealSeconds, false);
        bool isChoice = Model.Choices.Count > 0;
        (_button.Object.Active, _question.Active) = (!isChoice, isChoice);
        _choices.Model = Model.Choices;
    }
}
