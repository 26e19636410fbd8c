using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Text;
using Talvik.Hub;
using Talvik.Roster;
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

    /// <summary>Tells whose tree it is.</summary>
    [Authored(Required = true)] private CharacterPortrait _portrait = null!;

    /// <summary>A sibling of the signs that darkens the screen behind a skill's note. The chosen sign is lifted over it.</summary>
    [Authored(Required = true)] private SceneObject _veil = null!;

    /// <summary>A click on it closes the note. It is there only meanwhile.</summary>
    [Authored(Required = true)] private Button _besideNote = null!;

    [Inject] private readonly SkillTreeService _skillTreeService = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly FrontendNavigationService _frontendNavigationService = null!;

    protected override void OnStarted()
    {
        OnClick(_resetSkillTreeButton, model => model.ResetSkillTree);
        OnClick(_closeScreenButton, model => model.CloseScreen);
        OnClick(_besideNote, model => model.CloseNote);
        Keep(_skillTreeService.ExtraScreensVisible.Subscribe(visible => _closeScreenButton.Object.Active = !visible));
        Keep(_skillTreeService.ObserveSkillTreeViewModel().Subscribe(model => Model = model));
        Keep(_frontendNavigationService.ObserveOpened().Subscribe(_ => Model?.CloseScreen?.Invoke()));
        Keep(_skillTreeService.SelectedSkillTree.WhereNotNull()
            .Subscribe(hero => _portrait.SetCharacter(hero.Id, _characterService.State(hero).Level)));
        Keep(_skillTreeService.ObserveSkillTreeNodePurchaseInformation().Subscribe(note => LightUp(note?.NodeModel.Skill)));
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

    private void LightUp(SkillTreeBranchState? skill)
    {
        _veil.Active = _besideNote.Object.Active = skill != null;
        _veil.Order = int.MaxValue;
        _veil.Parent!.Order = int.MaxValue; // the title beside the board darkens too
        foreach (var sign in _passiveNodes.Append(_superchargeSkillNode).Append(_superchargeModifierNode))
        {
            sign.IsChosen = skill != null && sign.Model?.Skill == skill;
            if (sign.IsChosen) sign.Object.Order = int.MaxValue;
        }
    }
}
