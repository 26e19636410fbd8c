using Engine.Content;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Controllers;
using Talvik.Dialogue;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.StatusEffects;
using Talvik.UI;

namespace Talvik.Screens.Guidance;

/// <summary>
/// Plays a dialogue once the party is there, and holds the party until its end. In a fight the game stands still before anybody speaks. From
/// the first word on the card that the line is about answers it, and then line and standstill are over. Other cards have to wait until it has
/// been seen: they were meant for the fight before it. Lines that only explain something stay until they are closed.
/// </summary>
public sealed class ShowDialogInDungeonTutorialStepObjective : AbstractDungeonTutorialStepObjective
{
    private const string ID = "ShowDialogTutorialStepObjective";

    /// <summary>Real seconds for which a fight stands still before somebody speaks.</summary>
    private const float Hush = 0.3f;

    /// <summary>Real seconds from the first word on until other cards than the one that it is about can be pressed.</summary>
    private const float Unheard = 2 * ReadingTime.Glimpse;

    [Authored] private DialogueGraph? _dialogueGraph;

    /// <summary>The game stands still meanwhile.</summary>
    [Authored] private bool _pauseGame;

    /// <summary>Real seconds before it begins.</summary>
    [Authored(Min = 0)] private float _dialogDelay;

    /// <summary>
    /// Has their card ready from the first word on, so that it says what the lines speak of. If they have learnt a supercharge, it is that.
    /// </summary>
    [Authored] private CharacterConfig? _readyCharacter;

    /// <summary>Nothing is said unless that card would strike a foe who stands open: players look for the mark that the lines speak of.</summary>
    [Authored] private bool _isAboutOpening;

    /// <summary>Other cards than the one that it is about have to wait until the first line can have been read.</summary>
    [Authored] private bool _isHeardOut;

    /// <summary>Whoever wears this is asked for their card, though no foe says so.</summary>
    [Authored] private StatusEffect? _calledBy;

    private PlayerController? Controller => PartyService.LocalPlayerPartyValue?.Object.Get<PlayerController>();

    private bool IsOfFight => _dialogueGraph is { IsHigh: true };

    public override void Initialize()
    {
        base.Initialize();
        Keep(Disposable.Create(() => PartyService.TogglePositionLock(ID, false)));
        Watch(PartyService.ObservePlayerPartyMembers, (members, group) =>
        {
            var ready = Array.Find(members, member => member.Config == _readyCharacter);
            if (_isAboutOpening && !IsOpenTo(ready?.AbilitySet.Card))
            {
                Complete();
                return;
            }
            if (_pauseGame) Freeze();
            if (_pauseGame && IsOfFight) HoldPressesBack(members, ready, group);
            PartyService.TogglePositionLock(ID, true);
            if (ready != null) HeroCards.Charge(ready, ready.AbilitySet.Supercharge ?? ready.AbilitySet.UsualCard!);
            var delay = TimeSpan.FromSeconds(IsOfFight ? MathF.Max(_dialogDelay, Hush) : _dialogDelay);
            group.Add(Observable.EveryUpdate().Where(_ => !LevelLoading).Take(1).Delay(delay, StreamTime.Real)
                .Subscribe(_ => Speak(group)));
        });
    }

    /// <summary>A card that is under way strikes before anybody has read a line.</summary>
    private bool IsOpenTo(Ability? card) => card is { Phase: AbilityPhase.Idle or AbilityPhase.Cooldown } && Array.Exists(CombatService.ActiveEnemies,
        foe => GreatBlows.InvitesCards(foe, CombatService) && GreatBlows.UsesOpening(card, foe, CombatService, later: BlowAnswerService.Readable));

    private void HoldPressesBack(Character[] members, Character? ready, CompositeDisposable group)
    {
        if (Controller is not { } controller) return;
        controller.ForgetEarlyPresses();
        controller.IsPupil = static _ => false;
        group.Add(Disposable.Create(() =>
        {
            controller.IsPupil = null;
            if (ready == null) controller.ReleaseHeldPress();
        }));
        After(Hush, () =>
        {
            controller.IsPupil = hero => ready != null ? hero == ready : IsAsked(hero, members);
            if (!_dialogueGraph!.LetsGoOn) return;
            // Whoever is that quick sees at least that somebody has spoken.
            group.Add(ObserveAnswer(members).Take(1).CombineLatest(Timer(ReadingTime.Glimpse), static (answer, _) => answer)
                .Subscribe(_ => Answer()));
        });
        float reading = _isHeardOut ? ReadingTime.Gist * ReadingTime.Of(_dialogueGraph!.Nodes[0].Text) : 0;
        After(Hush + MathF.Max(Unheard, reading), () => controller.IsPupil = null);

        void After(float seconds, Action act) => group.Add(Timer(seconds).Subscribe(_ => act()));
    }

    private static Observable<Unit> Timer(float realSeconds) => Observable.Timer(TimeSpan.FromSeconds(realSeconds), StreamTime.Real);

    /// <summary>Whether a foe asks for this hero's card, or stands open to it. No card answers a mere explanation.</summary>
    private bool IsAsked(Character hero, Character[] members) => _dialogueGraph!.LetsGoOn && (IsOpenTo(hero.ReadyCard)
        || (_calledBy != null && hero.Stats.StatusEffects!.HasStatusEffect(_calledBy))
        || Container.Resolve<BlowAnswerService>().FindUse(Array.IndexOf(members, hero)) is not (null or BlowAnswer.Wait));

    private void Speak(CompositeDisposable group)
    {
        var dialogues = Container.Resolve<DialogueService>();
        Container.Resolve<UIService>().CoverPlayerHud();
        dialogues.SetDialogue(_dialogueGraph);
        group.Add(dialogues.ObserveDialogueActive().Where(static active => !active).Subscribe(_ => Complete()));
    }

    private void Answer()
    {
        Container.Resolve<DialogueService>().SetDialogue(null);
        Complete();
    }

    /// <summary>
    /// Whoever is in the middle of a strike, or has to run first, can only answer when time goes on. To be called is enough.
    /// </summary>
    private Observable<Unit> ObserveAnswer(Character[] members) =>
        members.Select(static hero => hero.AbilitySet.AbilityCastSuccess).Merge()
            .Merge(PartyService.LocalPlayerPartyValue?.PartyAbilitySet.AbilityCastSuccess ?? Observable.Never<Ability>()) // potions
            .Where(static card => card.Type != AbilityType.BasicAttack).AsUnitObservable()
            .Merge(Observable.EveryUpdate().Where(_ => IsAnybodyCalled(members)));

    private bool IsAnybodyCalled(Character[] members) =>
        Controller is { } controller && Enumerable.Range(0, members.Length).Any(controller.IsCalled);
}
