/*
 * Fills the challenge board from the models that DailyChallengeService sends, and hides it when
 * there is nothing to show. The week's progress, its prizes and the bar's fill share one scale,
 * the weekly target, so a prize stands where the bar will reach it. Lists go to two pools, whose
 * views handle their own claims.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Challenges;
using Talvik.Time;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>The notice board with today's challenges and the week's prizes.</summary>
public sealed class DailyChallengeScreenViewModel : AbstractViewModel<DailyChallengeScreenModel>
{
    [Authored(Required = true)] private Label _weeklyChallengeLabel = null!;

    /// <summary>The week's count: {0} is the progress, {1} the target.</summary>
    [Authored] private string _weeklyChallengeString = "{0}/{1}";
    [Authored(Required = true)] private TimerLabel _weeklyChallengeTimer = null!;
    [Authored(Required = true)] private WeeklyChallengeStagePoolViewModel _weeklyChallengeStagePoolViewModel = null!;
    [Authored(Required = true)] private Image _weeklyChallengeProgressBar = null!;
    [Authored(Required = true)] private TimerLabel _dailyChallengeTimer = null!;
    [Authored(Required = true)] private DailyChallengePoolViewModel _dailyChallengePoolViewModel = null!;

    /// <summary>Shown when all of today's challenges are claimed.</summary>
    [Authored(Required = true)] private SceneObject _noChallengesLayout = null!;
    [Authored(Required = true)] private Button _backButton = null!;

    [Inject] private readonly DailyChallengeService _dailyChallengeService = null!;

    protected override void OnStarted()
    {
        OnClick(_backButton, static model => model.OnBackClicked);
        Keep(_dailyChallengeService.ObserveDailyChallengeScreenModel().Subscribe(model => Model = model));
    }

    protected override void OnModelChanged()
    {
        if (!ShowOrHide()) return;
        // At least 1, so that a target of 0 does not divide by zero, and a float, so that the
        // divisions below keep their fractions. The label still shows the target as it came.
        float target = Math.Max(1, Model.WeeklyChallengeTarget);
        _weeklyChallengeLabel.Text = string.Format(_weeklyChallengeString, Model.WeeklyChallengeProgress, Model.WeeklyChallengeTarget);
        _weeklyChallengeTimer.SetTimer(Model.WeeklyChallengeExpiry);
        _dailyChallengeTimer.SetTimer(Model.DailyChallengeExpiry);
        // Must come before the loop, which looks up the views that the pool has spawned for these
        // stages.
        _weeklyChallengeStagePoolViewModel.Model = Model.WeeklyChallengeStages;
        foreach (var (i, stage) in Model.WeeklyChallengeStages.Index())
        {
            // A stage without a spawned view is skipped. Both anchors get the same X, the stage's
            // share of the target, and keep the Y of AnchorMin: stage 5 of target 20 stands at
            // 0.25.
            if (_weeklyChallengeStagePoolViewModel.GetSpawnedChildByIndex(i)?.Transform is UiRect chest)
                chest.AnchorMin = chest.AnchorMax = chest.AnchorMin with { X = stage.Target / target };
        }
        // Same scale as the prizes: progress 5 of 20 fills 0.25, just up to the prize at 5.
        _weeklyChallengeProgressBar.FillAmount = Model.WeeklyChallengeProgress / target;
        _dailyChallengePoolViewModel.Model = Model.DailyChallenges;
        _noChallengesLayout.Active = Model.DailyChallenges.Count == 0;
    }
}
