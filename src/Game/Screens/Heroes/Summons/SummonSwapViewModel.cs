/*
 * Follows the swap that the service offers: each emitted model is assigned to Model, whose change
 * writes the equipped summon's name into the message, while a null one hides the whole object. A
 * click runs the callback that the current model carries.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Summons;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>The message that only one summon comes along. It names that one, and offers to swap.</summary>
public sealed class SummonSwapViewModel : AbstractViewModel<SummonSwapModel>
{
    [Authored(Required = true)] private Label _text = null!;
    [Authored(Required = true)] private Button _swapButton = null!;

    [Inject] private readonly SummonSelectionService _summonSelectionService = null!;

    protected override void OnStarted()
    {
        OnClick(_swapButton, model => model.SwapClicked);
        Keep(_summonSelectionService.ObserveSummonSwap().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (Model == null) Object.Active = false;
        else _text.Text = $"One at a time. {Model.Equipped} is coming.";
    }
}
