using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Tween;
using Talvik.Roster;
using Talvik.Screens.Widgets;
using Talvik.Squad;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>A squad slot: a hero, or nobody.</summary>
public sealed class SquadMemberPanelViewModel : AbstractViewModel<SquadMemberPanelModel>
{
    [Authored(Required = true)] private SceneObject _emptyLayout = null!;
    [Authored(Required = true)] private SceneObject _characterLayout = null!;
    [Authored] private SceneObject? _canUpgradeLayout;
    [Authored(Required = true)] private CharacterPanelMiniViewModel _characterPanel = null!;

    /// <summary>Pulses as long as the hero can rank up.</summary>
    [Authored(Required = true)] private ComplexTweener _canUpgradeFrame = null!;

    /// <summary>Warn of a hero whose clique fares badly against the realm's foes. Who fares well is told where heroes are chosen.</summary>
    [Authored(Required = true)] private SceneObject _weakTypeMarker = null!;

    /// <summary>Asks for a hero on an empty slot.</summary>
    [Authored] private SceneObject? _invitation;
    [Authored(Required = true)] private Button _button = null!;

    /// <summary>Leads to the hero's page where the card itself does something else.</summary>
    [Authored] private Button? _viewButton;

    /// <summary>Takes the view button's position while the hero can rank up.</summary>
    [Authored] private Button? _upgradeButton;

    /// <summary>On whichever of the two buttons is there.</summary>
    [Authored] private CtaViewModel? _skillCta;

    /// <summary>A second card, on which a hero who has left the slot fades away.</summary>
    [Authored] private CharacterPanelMiniViewModel? _leavingPanel;
    [Authored] private AbstractTweener? _leaveAnimation;

    public async Task ShowLeaving(CharacterPanelMiniModel hero)
    {
        if (_leavingPanel == null || _leaveAnimation == null) return;
        _leaveAnimation.Stop();
        (_leavingPanel.Object.Active, _leavingPanel.Model) = (true, hero);
        await _leaveAnimation.PlayTask();
        _leavingPanel.Object.Active = false;
    }

    protected override void OnStarted()
    {
        OnClick(_button, model => model.OnClicked);
        OnClick(_viewButton, model => model.OnViewClicked);
        OnClick(_upgradeButton, model => model.OnUpgradeClicked);
    }

    protected override void OnDisabled()
    {
        _canUpgradeFrame.Stop();
        _leavingPanel?.Object.Active = false;
    }

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        _emptyLayout.Active = model.IsEmpty;
        _characterLayout.Active = !model.IsEmpty;
        _characterPanel.Model = model.CharacterMiniModel;
        FaresHere.Show(model.TypeDamageModifier, model.Trouble, model.CharacterMiniModel.Role, strong: null, _weakTypeMarker);
        _invitation?.Active = model.HasChoice;
        _button.Enabled = model.OnClicked != null;
        _viewButton?.Object.Active = model is { ShowViewButton: true, CanUpgrade: false };
        _upgradeButton?.Object.Active = model is { ShowViewButton: true, CanUpgrade: true };
        _skillCta?.Model = model.SkillCta;
        _canUpgradeLayout?.Active = model.CanUpgrade;
        _canUpgradeFrame.Object.Active = model.CanUpgrade;
        _canUpgradeFrame.Rewind();
        if (model.CanUpgrade) _canUpgradeFrame.Play();
    }
}
