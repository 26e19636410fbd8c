using Engine.Content;
using Engine.Ui;
using Talvik.SkillTree;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>A note that explains one skill.</summary>
public abstract class SkillNoteViewModel<T> : AbstractViewModel<T> where T : SkillTreeNodeInfoModel
{
    [Authored(Required = true)] private SkillTreeNodeViewModel _nodeViewModel = null!;
    [Authored(Required = true)] private Label _titleText = null!;
    [Authored(Required = true)] private Label _abilityTypeText = null!;
    [Authored(Required = true)] private Label _descriptionText = null!;

    /// <summary>What the next level adds. It is shown once the first one is learnt.</summary>
    [Authored(Required = true)] private Label _nextLevelDescriptionText = null!;
    [Authored(Required = true)] private Button _closeButton = null!;

    /// <summary>A button that fills the screen behind the note, and closes it too.</summary>
    [Authored] private Button? _dimmer;

    protected SkillTreeNodeViewModel Node => _nodeViewModel;

    protected override void OnStarted()
    {
        OnClick(_closeButton, model => model.CloseButtonPressed);
        OnClick(_dimmer, model => model.CloseButtonPressed);
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        _nodeViewModel.Model = Model.NodeModel;
        _titleText.Text = Model.NodeName;
        _abilityTypeText.Text = Model.NodeType;
        _descriptionText.Text = Model.NodeDescription;
        _nextLevelDescriptionText.ShowUnlessEmpty(Model.NodeModel.Level > 0 ? Model.NodeNextLevelDescription : null);
    }
}
