/*
 * Shows what a side path offers, with its name, picture, power level and possible finds.
 * LevelEntryService decides when it is open by the models it sends; ShowOrHide acts on each, and
 * the rest is filled in only if the popup is to be seen.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Common.Text;
using Talvik.Roster;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Screens.Realms;

/// <summary>The postcard from a side path.</summary>
public sealed class BranchThemeInfoPopupViewModel : AbstractViewModel<BranchThemeInfoPopupModel>
{
    [Authored(Required = true)] private Label _name = null!;
    [Authored(Required = true)] private Label _description = null!;
    [Authored(Required = true)] private Image _image = null!;

    /// <summary>Takes the colour that tells how hard the side path is for the squad.</summary>
    [Authored(Required = true)] private Label _powerLevel = null!;
    [Authored(Required = true)] private DungeonPreviewRewardPoolViewModel _rewards = null!;
    [Authored(Required = true)] private Button _dismissButton = null!;

    [Inject] private readonly CharacterDifficultyTierConfig _characterDifficultyTierConfig = null!;
    [Inject] private readonly LevelEntryService _levelEntryService = null!;

    protected override void OnStarted()
    {
        OnClick(_dismissButton, model => model.OnDismissClicked);
        Keep(_levelEntryService.ObserveBranchThemeInfoModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        _name.Text = Model.Name;
        _description.Text = Model.Description;
        _image.Sprite = Model.Background;
        _powerLevel.Text = NumberTexts.Of(Model.PowerLevel);
        // The tier comes from the squad's power and the path's power together, so the same path
        // can take another colour for a stronger squad. The number itself stays that of the path.
        _powerLevel.Colour = _characterDifficultyTierConfig.GetDifficultyTier(Model.SquadPowerLevel, Model.PowerLevel).TierColour;
        // The pool shows each find with its own chance and picture.
        _rewards.Model = Model.Rewards;
    }
}
