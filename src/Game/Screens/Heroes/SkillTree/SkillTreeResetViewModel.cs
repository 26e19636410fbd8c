using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Common.Text;
using Talvik.SkillTree;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>Asks whether a hero is to forget all skills, for a price.</summary>
public sealed class SkillTreeResetViewModel : AbstractViewModel<SkillTreeResetModel>
{
    [Authored(Required = true)] private Image _costIcon = null!;
    [Authored(Required = true)] private Label _costText = null!;

    /// <summary>The price's colour when it cannot be paid.</summary>
    [Authored] private Colour _tooDearColour = Colour.White;
    [Authored(Required = true)] private Button _purchaseButton = null!;
    [Authored(Required = true)] private Button _closeButton = null!;

    /// <summary>A button that fills the screen behind the popup, and closes it too.</summary>
    [Authored] private Button? _dimmer;

    [Inject] private readonly SkillTreeService _skillTreeService = null!;

    protected override void OnStarted()
    {
        OnClick(_purchaseButton, model => model.UpgradeButtonPressed);
        OnClick(_closeButton, model => model.CloseButtonPressed);
        OnClick(_dimmer, model => model.CloseButtonPressed);
        Keep(_skillTreeService.ObserveSkillTreeResetModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        _costIcon.Sprite = Model.CostIcon;
        _costText.Text = NumberTexts.Of(Model.CostAmount);
        _costText.Colour = Model.CanAfford ? Colour.White : _tooDearColour;
        _purchaseButton.Interactable = Model.CanAfford;
    }
}
