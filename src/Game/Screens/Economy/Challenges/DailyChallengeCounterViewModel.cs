/*
 * Turns each set of challenge states from DailyChallengeService into a model that holds the number
 * not yet completed, and writes that number to a label.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Challenges;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>Shows how many of today's challenges are still to be done.</summary>
public sealed class DailyChallengeCounterViewModel : AbstractViewModel<DailyChallengeCounterModel>
{
    [Authored(Required = true)] private Label _counterText = null!;

    [Inject] private readonly DailyChallengeService _dailyChallengeService = null!;

    /// <summary>
    /// A completed challenge drops out of the count whether or not it is claimed: 3 states with 1
    /// completed give 2.
    /// </summary>
    protected override void OnStarted() => Keep(_dailyChallengeService.ObserveChallengeStates()
        .Subscribe(states => Model = new DailyChallengeCounterModel(states.Values.Count(static state => !state.Completed))));

    /// <summary>
    /// Without a model the text is empty, which differs from the "0" shown when all are completed.
    /// </summary>
    protected override void OnModelChanged() => _counterText.Text = $"{Model?.Counter}";
}
