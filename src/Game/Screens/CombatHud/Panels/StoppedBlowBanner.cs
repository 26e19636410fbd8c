using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Chests;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>Tells over a foe what has stopped its great blow. One that came down is seen on the heroes, or has hit nobody.</summary>
public sealed class StoppedBlowBanner : PraiseBanner
{
    private const string Broken = "Broken!", Freed = "Freed!", Stopped = "Stopped!";

    /// <summary>Ends the name of a storm that is beaten.</summary>
    private const string Over = " over!";

    /// <summary>Seconds that a beaten storm is cheered for, or what a boss's helper was kept from. No other word is waiting then.</summary>
    private const float LongCheer = 1.2f;

    /// <summary>Seconds from a friend's trick until it has ended a blow.</summary>
    private const float AtOnce = 0.3f;

    [Authored] private End _end;

    [Inject] private readonly BossFallService _bossFallService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    /// <summary>When somebody was last pressed whom a foe waited for, whether or not the card was kept.</summary>
    private double _lastHasty = double.NegativeInfinity;

    /// <summary>Who has healed or made dizzy somebody last, and when.</summary>
    private (BaseStats Whom, BaseStats? By, double At) _lastHelp;

    private enum End
    {
        /// <summary>The player has done what it asked for.</summary>
        Answered,

        /// <summary>It was stopped without the player: nobody needs to wonder whose work that was.</summary>
        Fizzled,
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        var stopped = GreatBlows.ObserveStopped(_combatService);
        if (_end == End.Fizzled)
        {
            Keep(_combatService.OnMadeDizzy.Subscribe(news => _lastHelp = (news.Target, news.By.AbilitySource.Stats, GameTime.Seconds)));
            Keep(_combatService.OnHealthChanged.Where(static change => change is { Delta: > 0, Source.Ability: not null })
                .Subscribe(heal => _lastHelp = (heal.Target, heal.Source.Maker, GameTime.Seconds)));
        }
        Observable<(BaseStats? Who, string Word)> ends = _end == End.Answered
            ? stopped.Where(blow => IsEarned(blow) && !IsMixed(blow))
                .Select(blow => (blow.AbilitySource.Stats, PraiseFor(blow)))
                .Merge(GreatBlows.ObserveCutShort(_combatService).Where(static blow => GreatBlows.AnswerTo(blow) != BlowAnswer.Wait)
                    .SelectMany(ObserveFelling))
                .Merge(_partyService.ObservePlayerPartyMembers.ObserveAny(static hero => hero.ObserveFreed)
                    .Select(static hero => ((BaseStats?)hero.Stats, Freed)))
            : stopped.Where(blow => !IsEarned(blow)).SelectMany(ObserveReason);
        Keep(ends.Subscribe(end => Praise(end.Who, end.Word, IsLast(end.Who, end.Word) ? LongCheer : null)));
        Keep(_bossFallService.ObserveFalling.Where(static boss => boss != null).Subscribe(_ => Hide())); // whoever helped it has given up
        if (_end != End.Answered) return;
        Keep(GreatBlows.ObserveProvoked(_combatService).AsUnitObservable()
            .Merge(_partyService.ObservePlayerPartyMembers.ObserveAny(static hero => hero.ObserveSpared)
                .Where(static from => from == BlowAnswer.Wait).AsUnitObservable())
            .Subscribe(_ => _lastHasty = GameTime.Seconds));
    }

    /// <summary>Whether nobody stands open after it.</summary>
    private bool IsLast(BaseStats? who, string word) => word.EndsWith(Over, StringComparison.Ordinal)
        || (_end == End.Answered && who?.IsPlayer() == false && GreatBlows.IsHelper(who, _combatService));

    private string PraiseFor(Ability blow) => blow switch
    {
        { AbilitySource.Stats: { } foe } when Storm.Has(blow) && Storm.Of(foe) is { } storm && storm.EndsWith(blow) => storm.Name + Over,
        _ when GreatBlows.WasOneOfAll(blow) => "All stopped!",
        _ when GreatBlows.AnswerTo(blow) == BlowAnswer.Wait => "Well waited!",
        { AbilitySource.Stats: { } foe } when GreatBlows.EndsPair(blow) && GreatBlows.WeaknessOf(foe) > 1 => "Wide open!",
        _ when Offer.Of(blow) is { } offer => $"{offer.Name}!",
        _ when GreatBlows.WasStoppedLate(blow) && GreatBlows.PaysLate(blow) => "Well timed!",
        _ => GreatBlows.IsBreaking(blow) ? Broken : DeedFor(blow),
    };

    private static string DeedFor(Ability blow) => GreatBlows.CallOf(blow) switch
    {
        BlowAnswer.Either when GreatBlows.WasHealedByChoice(blow) => "Healed!",
        BlowAnswer.Heal when !GreatBlows.WasForced(blow) => "Healed!",
        BlowAnswer.Strike => Broken,
        _ => Stopped,
    };

    /// <summary>Whoever falls to a card while winding one up was stopped by that, or broken if players were told to.</summary>
    private static Observable<(BaseStats? Who, string Word)> ObserveFelling(Ability blow) => blow.AbilitySource.Stats!.OnHealthChanged.Take(1)
        .Where(hit => hit.CardForce > 0 && hit.Source.Ability?.BegunAt > blow.BegunAt)
        .Select(hit => ((BaseStats?)hit.Target, GreatBlows.CallOf(blow) == BlowAnswer.Strike ? Broken : Stopped));

    /// <summary>
    /// What has ended a blow without the player. Plain blows break shields too: whose it was is told as soon as all of its harm is done.
    /// </summary>
    private Observable<(BaseStats? Who, string Word)> ObserveReason(Ability blow)
    {
        var foe = blow.AbilitySource.Stats;
        return GreatBlows.IsBreaking(blow)
            ? foe!.OnHealthChanged.Take(1).Select(change =>
                ((BaseStats?)foe, change.Source.Entity is { } maker && maker != foe ? $"{maker.Name} broke it!" : "Broken"))
            : Observable.NextFrame().Select(_ => FindHelper(blow)).Where(static friend => friend != null)
                .Select(friend => (foe, $"{friend!.Name} stopped it!"));
    }

    /// <summary>The friend whose own trick has done it, if it was one.</summary>
    private BaseStats? FindHelper(Ability blow)
    {
        var (whom, by, at) = _lastHelp;
        bool hasHelped = GameTime.Seconds - at < AtOnce && (whom == blow.AbilitySource.Stats || whom == blow.AimedAt);
        return hasHelped && by is { IsDestroyed: false } && by.IsPlayer() ? by : null;
    }

    /// <summary>
    /// Of a bunch that waits together one was provoked, or nearly so: nobody is praised for having left the others alone.
    /// </summary>
    private bool IsMixed(Ability blow) => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait && GameTime.Seconds - _lastHasty < blow.CastTime;

    private bool IsEarned(Ability blow) => GreatBlows.IsPlayersMerit(blow, _partyService.LocalPlayerPartyValue);
}
