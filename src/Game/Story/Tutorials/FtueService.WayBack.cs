using Engine.Loop;

namespace Talvik.Tutorials;

/// <summary>
/// Leads the player back to the screen that a lesson is about: a click or a key that came just before the finger may have closed it, or
/// opened another.
/// </summary>
public sealed partial class FtueService
{
    /// <summary>Real seconds that a screen gets to open and to fill its lists.</summary>
    private const float Patience = 1.5f;

    /// <summary>A lesson that cannot go on counts as done after so many returns, or it would keep the player from all others.</summary>
    private const int MostReturns = 5;

    private float _secondsLost;
    private int _returns;

    private void LeadBack(TutorialDefinition lesson)
    {
        bool isLost = !_ftueScreenBlockerSubject.Value && lesson.StepObjectives[_currentStep].IsLost;
        _secondsLost = isLost ? _secondsLost + GameTime.RealDelta : 0;
        if (_secondsLost < Patience) return;
        _secondsLost = 0;
        int way = Array.FindLastIndex(lesson.StepObjectives, _currentStep, static step => step is AbstractPointingStep { KnowsTheWay: true });
        if (way < 0) return;
        _logger.Log($"Tutorial Step Lost - {_currentStep} {lesson.StepObjectives[_currentStep].GetType().Name}");
        ResetCurrentTutorialStep();
        if (++_returns > MostReturns)
        {
            CompleteTutorial(lesson);
            return;
        }
        // Dialogues, gifts and popups stay done: those steps are over at once.
        foreach (var step in lesson.StepObjectives[way.._currentStep].OfType<AbstractPointingStep>()) step.Repeat();
        _currentStep = way;
        SetupTutorialStep(lesson, TutorialState.InProgress).Detach();
    }
}
