using Engine.Content;
using R3;
using Talvik.Conditions;
using Talvik.Dialogue;
using Talvik.Gacha;
using Talvik.GameContexts;
using Talvik.Hub;
using Talvik.Player;
using Talvik.Scenes;

namespace Talvik.Tutorials;

/// <summary>
/// Plays a dialogue to its end. It waits for rewards that have begun meanwhile, since whoever says hello must not spoil their own card, and
/// until the player has left the locker hall, or has claimed what a new level gives. Nobody has to stay for the last line: it is spoken to the end
/// wherever in the college the player goes.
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
        // Whoever speaks is cut short when a run begins. A squad that then had to listen to the next one would never arrive.
        var isInHub = Container.Resolve<GameContextService>().ObserveIsInHub
            .CombineLatest(Container.Resolve<SceneLoaderService>().Loading, static (isThere, leaves) => isThere && !leaves);
        var mayBegin = Observable.CombineLatest(isInHub, new RewardSequenceFinishedCondition().ObserveConditionsMet(),
                Container.Resolve<GachaService>().ObserveGachaScreenModel(), Container.Resolve<IPlayerService>().ObservePlaverLevelScreenModel(),
                dialogues.ObserveDialogueActive(),
                static (isThere, isOver, hall, levels, isTalking) => isThere && isOver && hall == null && levels == null && !isTalking)
            .Where(static may => may).Take(1);
        Keep(Observable.Timer(TimeSpan.FromSeconds(_dialogueDelay)).SelectMany(_ => mayBegin).Subscribe(_ =>
        {
            dialogues.SetDialogue(_dialogueGraph);
            CompleteOn(dialogues.ObserveDialogueActive().Where(static active => !active));
            if (_dialogueGraph is { LetsGoOn: true }) CompleteOn(Container.Resolve<FrontendNavigationService>().ObserveOpened());
        }));
    }
}
