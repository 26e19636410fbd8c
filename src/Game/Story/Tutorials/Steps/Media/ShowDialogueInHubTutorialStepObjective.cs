using Engine.Content;
using Engine.Loop;
using R3;
using Talvik.Common.Text;
using Talvik.Conditions;
using Talvik.Dialogue;
using Talvik.Gacha;
using Talvik.Hub;
using Talvik.Player;

namespace Talvik.Tutorials;

/// <summary>
/// Plays a dialogue to its end. It waits for rewards that have begun meanwhile, since whoever says hello must not spoil their own card, and
/// until the player has left the locker hall, or has claimed what a new level gives.
/// </summary>
public sealed class ShowDialogueInHubTutorialStepObjective : AbstractTutorialStepObjective
{
    [Authored] private DialogueGraph? _dialogueGraph;

    /// <summary>Seconds of game time before it begins. Unlike the step's delay they let clicks through.</summary>
    [Authored(Min = 0)] private float _dialogueDelay;

    public override void Initialize()
    {
        base.Initialize();
        var dialogues = Container.Resolve<DialogueService>();
        var noRewards = new RewardSequenceFinishedCondition().ObserveConditionsMet();
        var mayBegin = noRewards.CombineLatest(Container.Resolve<GachaService>().ObserveGachaScreenModel(),
                Container.Resolve<IPlayerService>().ObservePlaverLevelScreenModel(),
                static (isOver, hall, levels) => isOver && hall == null && levels == null)
            .Where(static may => may).Take(1);
        Keep(Observable.Timer(TimeSpan.FromSeconds(_dialogueDelay)).SelectMany(_ => mayBegin).Subscribe(_ =>
        {
            dialogues.SetDialogue(_dialogueGraph);
            CompleteOn(dialogues.ObserveDialogueActive().Where(static active => !active));
            if (_dialogueGraph is not { LetsGoOn: true }) return;
            double heardAt = GameTime.RealSeconds + ReadingTime.Of(_dialogueGraph.Nodes[0].Text);
            Keep(Container.Resolve<FrontendNavigationService>().ObserveOpened().AsUnitObservable()
                .Merge(noRewards.Where(static isOver => !isOver).AsUnitObservable())
                .Subscribe(_ =>
                {
                    if (GameTime.RealSeconds < heardAt) Container.Resolve<FtueService>().PutOff();
                    dialogues.SetDialogue(null);
                }));
        }));
    }
}
