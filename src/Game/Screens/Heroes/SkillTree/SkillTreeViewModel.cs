using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Common.Text;
using Talvik.SkillTree;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>The school board with a hero's skills.</summary>
public sealed class SkillTreeViewModel : AbstractViewModel<SkillTreeModel>
{
    [Authored(Required = true)] private SkillTreeNodeViewModel _superchargeSkillNode = null!;

    /// <summary>No more passive skills are shown than there are signs here.</summary>
    [Authored] private List<SkillTreeNodeViewModel> _passiveNodes = [];
    [Authored(Required = true)] private SkillTreeNodeViewModel _superchargeModifierNode = null!;
    [Authored(Required = true)] private Label _availablePointsText = null!;
    [Authored(Required = true)] private Label _investedPointsText = null!;
    [Authored(Required = true)] private Button _resetSkillTreeButton = null!;
    [Authored(Required = true)] private Button _closeScreenButton = null!;

    [Inject] private readonly SkillTreeService _skillTreeService = null!;

    protected override void OnStarted()
    {
        OnClick(_resetSkillTreeButton, model => model.ResetSkillTree);
        OnClick(_closeScreenButton, model => model.CloseScreen);
        Keep(_skillTreeService.ExtraScreensVisible.Subscribe(visible => _closeScreenButton.Object.Active = !visible));
        Keep(_skillTreeService.ObserveSkillTreeViewModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        _availablePointsText.Text = NumberTexts.Of(Model.AvailablePoints);
        _investedPointsText.Text = $"{Model.InvestedPoints} invested";
        _resetSkillTreeButton.Interactable = Model.InvestedPoints > 0; // a reset of nothing would only take the price
        _superchargeSkillNode.Model = Model.SuperchargeAbility;
        for (int i = 0; i < _passiveNodes.Count; i++) _passiveNodes[i].Model = Model.PassiveBranches.ElementAtOrDefault(i);
        _superchargeModifierNode.Model = Model.SuperchargeModifier;
    }
}
