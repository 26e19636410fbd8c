using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Parties;

namespace Talvik.Screens.CombatHud;

/// <summary>Tells over a foe how its great blow has ended, unless that was seen on the heroes.</summary>
public sealed class StoppedBlowBanner : FoeWordBanner
{
    private const string StormOver = "Storm over!";

    /// <summary>Seconds that a beaten storm is cheered for. No other word is waiting then.</summary>
    private const float StormCheer = 1.2f;

    [Authored] private End _end;

    [Inject] private readonly BossFallService _bossFallService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private double _lastProvoked = double.NegativeInfinity;

    private enum End
    {
        /// <summary>The player has done what it asked for.</summary>
        Answered,

        /// <summary>Its maker had better been left alone, or a card came too late for it or was a trick that its maker knows.</summary>
        Provoked,

        /// <summary>It came to nothing without the player, or by a trick that its maker knew: nobody needs to wonder where it went.</summary>
        Fizzled,
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        var (stopped, landed) = (GreatBlows.ObserveStopped(_combatService), GreatBlows.ObserveLanded(_combatService));
        Observable<(Ability Blow, string Word)> ends = _end switch
        {
            End.Answered => stopped.Where(blow => IsEarned(blow) && !GreatBlows.WasOnlyJustStopped(blow) && !IsMixed(blow))
                .Select(static blow => (blow, PraiseFor(blow)))
                .Merge(GreatBlows.ObserveCutShort(_combatService).Where(blow => GreatBlows.AnswerTo(blow) != BlowAnswer.Wait && IsEarned(blow))
                    .Select(static blow => (blow, "Cut short!"))),
            End.Provoked => GreatBlows.ObserveProvoked(_combatService).Select(static blow => (blow, "Too soon!"))
                .Merge(ObserveLatePresses().Merge(landed.Where(IsAlmostStopped)).Select(static blow => (blow, "Too late!"))),
            _ => stopped.Where(blow => !IsEarned(blow) || GreatBlows.WasOnlyJustStopped(blow)).SelectMany(ObserveReason)
                .Merge(landed.Where(GreatBlows.IsWasted).Select(static blow => (blow, "Missed"))),
        };
        Keep(ends.Subscribe(end => Show(end.Blow.AbilitySource.Stats, end.Word, end.Word == StormOver ? StormCheer : null)));
        Keep(_bossFallService.ObserveFalling.Where(static boss => boss != null).Subscribe(_ => Hide())); // whoever helped it has given up
        if (_end == End.Provoked) Keep(_combatService.OnSeenThrough.Subscribe(foe => Show(foe, "Knows that one!")));
        if (_end == End.Answered) Keep(GreatBlows.ObserveProvoked(_combatService).Subscribe(_ => _lastProvoked = GameTime.Seconds));
    }

    private static string PraiseFor(Ability blow) => blow switch
    {
        { AbilitySource.Stats: { } foe } when Storm.Has(blow) && Storm.Of(foe)?.EndsWith(blow) == true => StormOver,
        _ when GreatBlows.AnswerTo(blow) == BlowAnswer.Wait => "Well waited!",
        _ => GreatBlows.WasStoppedLate(blow) ? "Perfect!" : GreatBlows.IsBreaking(blow) ? "Broken!" : "Stopped!",
    };

    /// <summary>
    /// What has ended a blow without the player, or hardly. Plain blows break shields too: whose it was is told as soon as all of its harm is done.
    /// </summary>
    private static Observable<(Ability Blow, string Word)> ObserveReason(Ability blow) =>
        GreatBlows.WasOnlyJustStopped(blow) ? Observable.Return((blow, "Barely stopped"))
        : !GreatBlows.IsBreaking(blow) ? Observable.Return((blow, "Stopped"))
        : blow.AbilitySource.Stats!.OnHealthChanged.Take(1)
            .Select(change => (blow, change.Source.Entity is { } maker && maker != change.Target ? $"{maker.Name} broke it!" : "Broken"));

    private Observable<Ability> ObserveLatePresses() =>
        _partyService.ObservePlayerPartyMembers.Select(static heroes => heroes.Select(static hero => hero.ObserveLate).Merge()).Switch();

    /// <summary>Of a bunch that waits together one was provoked: nobody is praised for having left the others alone.</summary>
    private bool IsMixed(Ability blow) => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait && GameTime.Seconds - _lastProvoked < blow.CastTime;

    private bool IsEarned(Ability blow) => GreatBlows.IsPlayersMerit(blow, _partyService.LocalPlayerPartyValue);

    /// <summary>Whether somebody was pressed who has not got there yet. No press goes without an answer.</summary>
    private bool IsAlmostStopped(Ability blow) => !GreatBlows.IsWasted(blow) && blow.AbilitySource.Stats is { } foe
        && _partyService.LocalPlayerPartyValue?.Members.Any(hero => hero.RunsToStop == blow || hero.AbilitySet.Has(card => card.BegunAt > blow.BegunAt
            && card.State.Phase is AbilityPhase.Casting or AbilityPhase.InProgress && GreatBlows.CanStop(card, foe))) == true;
}
