using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Common.Text;
using Talvik.Conditions;

namespace Talvik.Tutorials;

/// <summary>A lesson under way: its steps one after the other, each after its delay. Each start of a lesson makes a new one.</summary>
internal sealed class RunningLesson(TutorialDefinition definition, Finger finger, Logger logger)
{
    /// <summary>Real seconds that a screen gets to open and to fill its lists.</summary>
    private const float Patience = 1.5f;

    /// <summary>A lesson that cannot go on counts as done after so many returns, or it would keep the player from all others.</summary>
    private const int MostReturns = 5;

    private readonly CurrentValue<bool> _isWaiting = new(false);
    private readonly CompositeDisposable _disposables = [], _stepDisposables = [];
    private float _secondsLost;
    private int _returns;
    private bool _isOver;

    public TutorialDefinition Definition => definition;

    public int CurrentStep { get; private set; }
    public float Duration { get; private set; }

    public required Action<TutorialState> StepBegun { get; init; }
    public required Action Learnt { get; init; }

    private AbstractTutorialStepObjective Step => definition.StepObjectives[CurrentStep];

    public Observable<bool> ObserveWaiting() => _isWaiting;

    public void Begin()
    {
        _disposables.Add(GameConditionsHelper.GetConditionsObservable(definition.OverWhen, allTrue: true, defaultValue: false)
            .Skip(1).Where(static over => over).Subscribe(_ =>
            {
                LeaveStep();
                Learnt();
            }));
        BeginStep(TutorialState.Started).Detach();
    }

    public void Tick()
    {
        Duration += GameTime.RealDelta;
        if (_isOver) return;
        _secondsLost = !_isWaiting.Value && Step.IsLost ? _secondsLost + GameTime.RealDelta : 0;
        if (_secondsLost >= Patience) LeadBack();
    }

    /// <summary>What the step did to the game stays.</summary>
    public void LeaveStep()
    {
        Step.Dispose();
        finger.Withdraw();
        _stepDisposables.Clear();
    }

    /// <summary>Nothing that the player does moves it on any more.</summary>
    public void End()
    {
        _isOver = true;
        _isWaiting.Value = false;
        _disposables.Clear();
        _stepDisposables.Clear();
    }

    private async Task BeginStep(TutorialState state)
    {
        _isWaiting.Value = true;
        await Wait.Seconds(Step.Delay);
        if (_isOver) return;
        _isWaiting.Value = false;
        var step = Step;
        step.Initialize();
        if (_isOver) // the step's own effect has started another lesson
        {
            step.Dispose();
            return;
        }
        _stepDisposables.Add(step.ObserveCompleted().Where(static completed => completed).Take(1).Subscribe(_ => CompleteStep()));
        StepBegun(state);
    }

    private void CompleteStep()
    {
        logger.Log($"Tutorial Step Complete - {CurrentStep} {Step.GetType().Name}");
        LeaveStep();
        CurrentStep++;
        if (CurrentStep == definition.StepObjectives.Length) Learnt();
        else BeginStep(TutorialState.InProgress).Detach();
    }

    /// <summary>
    /// Shows the way to the screen that the lesson is about once more: a click or a key that came just before the finger may have closed
    /// it, or opened another.
    /// </summary>
    private void LeadBack()
    {
        _secondsLost = 0;
        int way = Array.FindLastIndex(
            definition.StepObjectives, CurrentStep, static step => step is AbstractPointingStep { KnowsTheWay: true });
        if (way < 0) return;
        logger.Log($"Tutorial Step Lost - {CurrentStep} {Step.GetType().Name}");
        LeaveStep();
        if (++_returns > MostReturns)
        {
            Learnt();
            return;
        }
        // Dialogues, gifts and popups stay done: those steps are over at once.
        foreach (var step in definition.StepObjectives[way..CurrentStep].OfType<AbstractPointingStep>()) step.Repeat();
        CurrentStep = way;
        BeginStep(TutorialState.InProgress).Detach();
    }
}
