using Engine.Content;
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Controllers;
using Talvik.Counters;
using Talvik.Dialogue;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.StatusEffects;
using Talvik.UI;

namespace Talvik.Screens.Guidance;

/// <summary>
/// Plays a dialogue once the party is there, and holds the party until its end. In a fight the game stands still before anybody speaks. The card that
/// the line is about ends it at once, and so do the potion and the summon, which nobody presses by the way. Any other card does as soon as the line
/// has been seen. What has ended it is done then. So is a card that answers a foe and was pressed as the line came up. Any other press is forgotten:
/// nobody thinks of it any more when the fight goes on.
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

    /// <summary>
    /// Nothing is said unless a foe winds up a great blow that nobody is about to answer. Other cards than the one that does have to wait until the
    /// first line can have been read.
    /// </summary>
    [Authored] private bool _isAboutBlow;

    /// <summary>
    /// Nothing is said unless that card would burst what sticks to foes for the first time, and no great blow asks for it.
    /// </summary>
    [Authored] private bool _isAboutBurst;

    /// <summary>It tells players to press later: no card does anything before its end, and whoever heard it presses anew.</summary>
    [Authored] private bool _isAboutPatience;

    /// <summary>Whoever wears this is asked for their card, though no foe says so.</summary>
    [Authored] private StatusEffect? _calledBy;

    private PlayerController? Controller => PartyService.LocalPlayerPartyValue?.Object.Get<PlayerController>();

    private bool IsOfFight => _dialogueGraph is { IsSmall: true };

    public override void Initialize()
    {
        base.Initialize();
        Keep(Disposable.Create(() => PartyService.TogglePositionLock(ID, false)));
        Watch(PartyService.ObservePlayerPartyMembers, (members, group) =>
        {
            var ready = Array.Find(members, member => member.Config == _readyCharacter);
            if ((_isAboutOpening && !IsOpenTo(ready?.AbilitySet.Card)) || (_isAboutBlow && !IsAnythingToAnswer(members))
                || (_isAboutBurst && (GreatBlows.IsAnyWoundUp(CombatService) || ready == null
                    || !HeroCards.MakesFirstBurst(ready, CombatService, Container.Resolve<ValueTrackerService>()))))
            {
                Complete();
                return;
            }
            if (_pauseGame) Freeze();
            if (_pauseGame && IsOfFight) ListenToPresses(members, ready, group);
            PartyService.TogglePositionLock(ID, true);
            if (ready != null) HeroCards.Charge(ready, ready.AbilitySet.Supercharge ?? ready.AbilitySet.UsualCard!);
            var delay = TimeSpan.FromSeconds(IsOfFight ? MathF.Max(_dialogDelay, Hush) : _dialogDelay);
            group.Add(Observable.EveryUpdate().Where(_ => !LevelLoading).Take(1).Delay(delay, StreamTime.Real)
                .Subscribe(_ => Speak(group)));
        });
    }

    private bool IsAnythingToAnswer(Character[] members) => GreatBlows.FindWoundUp(CombatService).Any(blow => !GreatBlows.IsAnswered(blow, members));

    /// <summary>A card that is under way strikes before anybody has read a line.</summary>
    private bool IsOpenTo(Ability? card) => card is { Phase: AbilityPhase.Idle or AbilityPhase.Cooldown } && Array.Exists(CombatService.ActiveEnemies,
        foe => GreatBlows.InvitesCards(foe, CombatService) && GreatBlows.UsesOpening(card, foe, CombatService, later: BlowAnswerService.Readable));

    /// <summary>
    /// One press ends it, and is done then. Any other that came before the line could be read was meant for the fight before it, and does nothing,
    /// unless a foe had asked for it: that one waits for the end of the line.
    /// </summary>
    private void ListenToPresses(Character[] members, Character? ready, CompositeDisposable group)
    {
        if (Controller is not { } controller) return;
        double spokenAt = GameTime.RealSeconds + Hush;
        double heardAt = spokenAt + MathF.Max(Unheard, _isAboutBlow ? ReadingTime.Gist * ReadingTime.Of(_dialogueGraph!.Nodes[0].Text) : 0);
        bool isAnswered = false;
        controller.ForgetEarlyPresses();
        controller.Listener = hero =>
        {
            if (isAnswered) return false;
            double now = GameTime.RealSeconds;
            isAnswered = now >= heardAt || hero == null || (ready != null ? hero == ready : IsAsked(hero, members));
            // Whoever needs no words hears none. A line that has begun is seen at least, or players would wonder what flashed up.
            double rest = now < spokenAt ? 0 : Math.Max(0, spokenAt + ReadingTime.Glimpse - now);
            if (isAnswered) group.Add(Observable.Timer(TimeSpan.FromSeconds(rest), StreamTime.Real).Subscribe(_ => Answer()));
            if (_isAboutPatience && hero != null) return false;
            return isAnswered || (now < spokenAt + ReadingTime.Glimpse && AnswersFoe(hero!, members));
        };
        group.Add(Disposable.Create(() =>
        {
            controller.Listener = null;
            controller.ReleaseHeldPress(wasToKeep: !_dialogueGraph!.LetsGoOn);
        }));
    }

    /// <summary>Whether a foe asks for this hero's card, or stands open to it. No card answers a mere explanation.</summary>
    private bool IsAsked(Character hero, Character[] members) => _dialogueGraph!.LetsGoOn && (IsOpenTo(hero.ReadyCard)
        || (_calledBy != null && hero.Stats.StatusEffects!.HasStatusEffect(_calledBy))
        || AnswersFoe(hero, members));

    private bool AnswersFoe(Character hero, Character[] members) =>
        Container.Resolve<BlowAnswerService>().FindUse(Array.IndexOf(members, hero)) is not (null or BlowAnswer.Wait);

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
}
