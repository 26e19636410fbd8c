using Engine.Content;
using R3;
using Talvik.Conditions;
using Talvik.Dialogue;

namespace Talvik.Tutorials;

/// <summary>Plays a dialogue to its end. It waits for rewards that have begun meanwhile: whoever says hello must not spoil their own card.</summary>
public sealed class ShowDialogueInHubTutorialStepObjective : AbstractTutorialStepObjective
{
    [Authored] private DialogueGraph? _dialogueGraph;

    /// <summary>Seconds of game time before it begins. Unlike the step's delay they let clicks through.</summary>
    [Authored(Min = 0)] private float _dialogueDelay;

    public override void Initialize()
    {
        base.Initialize();
        var dialogues = Container.Resolve<DialogueService>();
        var rewardsAreOver = new RewardSequenceFinishedCondition().ObserveConditionsMet().Where(static over => over).Take(1);
        Keep(Observable.Timer(TimeSpan.FromSeconds(_dialogueDelay)).SelectMany(_ => rewardsAreOver).Subscribe(_ =>
        {
            dialogues.SetDialogue(_dialogueGraph);
            CompleteOn(dialogues.ObserveDialogueActive().Where(static active => !active));
        }));
    }
}
