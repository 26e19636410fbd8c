/*
 * Waits for a challenge row whose progress has reached its target, finds the button to claim it,
 * and completes the step through the finger's tap.
 */
using Engine.Ui;
using R3;
using Talvik.Screens.Economy;
using Talvik.Screens.Realms;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>Points at the first challenge that can be claimed until it is tapped.</summary>
public sealed class ClaimDailyQuestStep : AbstractPointingStep
{
    public override void Initialize()
    {
        base.Initialize();
        // Progress equal to the target is enough: 3 of 3 matches, 2 of 3 does not. Buttons that
        // carry a QuestRewardViewModel are passed over, and a row with no other button is skipped.
        Keep(Guide.WhenShown<DailyChallengeViewModel>(static row => row.Model is { } model && model.Progress >= model.Target)
            .Select(static row => row.Object.GetAllBelow<Button>().Find(static button => button.Object.Get<QuestRewardViewModel>() == null))
            .WhereNotNull().Subscribe(claim => Ftue.ShowFingerPointer(claim, Complete)));
    }
}
