using Engine.Content;
using Engine.Ui;
using Talvik.SkillTree;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>All levels of one skill, a sign for each, as the children of this object.</summary>
public sealed class SkillTreeBranchViewModel : AbstractViewModel<SkillTreeBranchModel>
{
    /// <summary>Where a line from the trunk meets the branch.</summary>
    [Authored] private UiRect? _connectionPoint;
    [Authored] private SkillTreeNodeViewModel? _nodePrefab;

    private readonly ViewList<SkillTreeNodeModel> _createdNodes = new();

    public UiRect? ConnectionPoint => _connectionPoint;
    public IReadOnlyList<AbstractViewModel<SkillTreeNodeModel>> NodeModels => _createdNodes.Views;

    protected override void OnModelChanged()
    {
        if (ShowOrHide()) _createdNodes.Show(Model.Nodes, _nodePrefab, Object);
    }
}
