using Engine.Content;
using R3;
using Talvik.Abilities;
using Talvik.Conditions;
using Talvik.Fight;
using Talvik.Tutorials;

namespace Talvik.Screens.Guidance;

/// <summary>
/// Waits until a foe's sign asks for this, so that the next step can say what it means. Who wins before that is not told: the lesson about it comes later.
/// </summary>
public sealed class AwaitCallTutorialStep : AbstractDungeonTutorialStepObjective
{
    [Authored] private BlowAnswer _call;

    /// <summary>Would say the same in a later run.</summary>
    [Authored(Required = true)] private TutorialDefinition _lesson = null!;

    public override void Initialize()
    {
        base.Initialize();
        var answers = Container.Resolve<BlowAnswerService>();
        Keep(Observable.EveryUpdate().Where(_ => GreatBlowCondition.IsAsked(answers, _call)).Take(1).Subscribe(_ =>
        {
            Ftue.CountAsLearnt(_lesson);
            Complete();
        }));
    }
}
