using Engine.Content;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Dialogue;
using Talvik.Entities;
using Talvik.Roster;
using Talvik.UI;

namespace Talvik.Screens.Guidance;

/// <summary>Plays a dialogue once the party is there, and holds the party until its end.</summary>
public sealed class ShowDialogInDungeonTutorialStepObjective : AbstractDungeonTutorialStepObjective
{
    private const string ID = "ShowDialogTutorialStepObjective";

    [Authored] private DialogueGraph? _dialogueGraph;

    /// <summary>The game stands still meanwhile.</summary>
    [Authored] private bool _pauseGame;

    /// <summary>Real seconds before it begins.</summary>
    [Authored(Min = 0)] private float _dialogDelay;

    /// <summary>Has their ability ready from the first word on, so that the card says what the lines speak of.</summary>
    [Authored] private CharacterConfig? _readyCharacter;

    /// <summary>Id of the button that the lines ask for instead of a card. Its press answers them.</summary>
    [Authored(Names = NameKind.Anchor)] private string _askedButton = "";

    public override void Initialize()
    {
        base.Initialize();
        var dialogues = Container.Resolve<DialogueService>();
        Keep(Disposable.Create(() => PartyService.TogglePositionLock(ID, false)));
        Watch(PartyService.ObservePlayerPartyMembers, (members, group) =>
        {
            if (_pauseGame) Freeze();
            PartyService.TogglePositionLock(ID, true);
            if (Array.Find(members, member => member.Config == _readyCharacter) is { } ready) HeroCards.Charge(ready);
            group.Add(Observable.EveryUpdate().Where(_ => !LevelLoading).Take(1).Delay(TimeSpan.FromSeconds(_dialogDelay), StreamTime.Real)
                .Subscribe(_ =>
                {
                    Container.Resolve<UIService>().CoverPlayerHud();
                    dialogues.SetDialogue(_dialogueGraph);
                    group.Add(dialogues.ObserveDialogueActive().Where(static active => !active).Subscribe(_ => Complete()));
                    if (_dialogueGraph is { AsksForCard: true }) group.Add(ObserveAnswer(members).Subscribe(_ => dialogues.SetDialogue(null)));
                }));
        });
    }

    /// <summary>Whoever is in the middle of a strike, or has to run first, can only answer when time goes on. To be called is enough.</summary>
    private Observable<Unit> ObserveAnswer(Character[] members) => _askedButton.Length > 0
        ? Ftue.ObserveTutorialUI(_askedButton).Select(static anchor => anchor?.Button?.Clicked ?? Observable.Never<Unit>()).Switch()
        : members.Select(static hero => hero.AbilitySet.AbilityCastSuccess).Merge()
            .Where(static card => card.Type != AbilityType.BasicAttack).AsUnitObservable()
            .Merge(Observable.EveryUpdate().Where(_ => IsAnybodyCalled(members)));

    private bool IsAnybodyCalled(Character[] members) => PartyService.LocalPlayerPartyValue?.Object.Get<PlayerController>() is { } controller
        && Enumerable.Range(0, members.Length).Any(controller.IsCalled);
}
