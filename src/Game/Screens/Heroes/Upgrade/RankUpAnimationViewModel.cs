/*
 * Each model that the character service sends restarts the celebration in `OnModelChanged`, which
 * fills the panel from the previous rank and starts the `Reveal` routine. That routine waits, then
 * passes the new rank through the same `Show`, this time with animation allowed. `_reveal` holds
 * the latest routine, so that the next model can stop it first.
 */
using System.Collections;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Roster;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>Celebrates a new rank: it opens with the old values, and after a moment they rise.</summary>
public sealed class RankUpAnimationViewModel : AbstractViewModel<RankUpAnimationModel>
{
    [Authored(Required = true)] private CharacterPanelViewModel _character = null!;

    /// <summary>Colours the ground by the hero's clique.</summary>
    [Authored] private ElementIconViewModel? _ground;
    [Authored(Required = true)] private CharacterStatViewModel _powerLevel = null!;
    [Authored(Required = true)] private CharacterStatViewModel _levelCap = null!;
    [Authored(Required = true)] private CharacterStatViewModel _skillPoints = null!;
    [Authored] private StatDisplay[] _stats = [];
    [Authored(Required = true)] private Button _dismissButton = null!;

    /// <summary>Leads to the skill that the new points are for.</summary>
    [Authored(Required = true)] private Button _learnButton = null!;
    [Authored(Required = true)] private Label _learnText = null!;

    /// <summary>Seconds for which the old values are shown.</summary>
    [Authored] private float _animationDelay = 0.5f;

    [Inject] private readonly CharacterService _characterService = null!;

    private Routine? _reveal;

    protected override void OnStarted()
    {
        OnClick(_dismissButton, model => model.OnDismissClicked);
        OnClick(_learnButton, model => model.OnLearnClicked);
        Keep(_characterService.ObserveRankUpAnimationModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        // Stopped before the visibility check, so that a routine still waiting cannot write its
        // rank over a newer model or into a hidden view.
        _reveal?.Stop();
        if (!ShowOrHide()) return;
        _learnButton.Object.Active = Model.Lesson != null;
        // A lesson at level 0 reads "Learn", one at level 1 or above "Improve". Without a lesson
        // the null level compares as false, so this yields "Learn" with an empty name and does not
        // throw.
        _learnText.Text = $"{(Model.Lesson?.NodeModel.Level > 0 ? "Improve" : "Learn")} \"{Model.Lesson?.NodeName}\"";
        _ground?.Model = Model.NewRank.Character.Element;
        _character.CancelUpgradeAnim();
        Show(Model.PreviousRank, canAnimate: false);
        _reveal = Run(Reveal(Model.NewRank));
    }

    private IEnumerator Reveal(RankStats rank)
    {
        yield return new Pause(_animationDelay);
        Show(rank, canAnimate: true);
        _character.PlayUpgradeAnim();
    }

    private void Show(RankStats rank, bool canAnimate)
    {
        _character.Model = rank.Character;
        _powerLevel.Show(rank.PowerLevel, canAnimate);
        StatDisplay.ShowAll(_stats, rank.Stats, canAnimate);
        // The cap counts from zero here: a stored 9 is shown as 10.
        _levelCap.Show(rank.LevelCap + 1, canAnimate);
        _skillPoints.Show(rank.SkillPoints, canAnimate);
    }
}
