using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Parties;

namespace Talvik.Fight;

/// <summary>
/// Decides which great blow the player is asked about, and whose cards answer it. Signs over foes, the marks on cards and presses all go by
/// it.
/// </summary>
public sealed partial class BlowAnswerService : IDisposable
{
    /// <summary>Seconds for which a word or mark has to stay true when it appears: nobody reads it and presses sooner.</summary>
    public const float Readable = 1.2f;

    /// <summary>
    /// Seconds before its time is over at which a promise goes from a card: whoever has begun to press because of it still gets that.
    /// </summary>
    public const float Press = 0.6f;

    /// <summary>Seconds that players need to see what a thing holds, and to smash it. Until then something else may have been asked for.</summary>
    internal const float TimeToTake = 2.1f;

    private const float BetweenLooks = 0.1f;

    /// <summary>Seconds within which blows land at once.</summary>
    private const float AtOnce = 0.3f;

    /// <summary>
    /// The share of a hero's health by which another of those has to cost more before the player is asked about that instead.
    /// </summary>
    private const float Habit = 0.3f;

    /// <summary>Seconds that an answer may still fly once its cast is over, if the blow does not wait for it.</summary>
    private const float Flight = 0.8f;

    /// <summary>
    /// Seconds before a blow at which an answer that it has waited for has missed, and those that are left for a second one then.
    /// </summary>
    private const float Missed = 0.2f, AsksAgain = 2.2f;

    /// <summary>
    /// Seconds that are left at least when a sign appears or comes back: nobody answers the last sliver of a clock. A blow that can be answered waits
    /// for that, and any other comes without a sign.
    /// </summary>
    private const float Answerable = 2;

    /// <summary>Seconds for which nobody has read a new word yet: whoever presses then means the one before.</summary>
    private const float Unread = 0.5f;

    private readonly CombatService _combatService;
    private readonly IPartyService _partyService;
    private readonly IDisposable _subscription;
    private readonly List<Danger> _dangers = [];

    private Character[] _heroes = [];
    private float _nextLook;

    /// <summary>Whether a sign tells of the most urgent one.</summary>
    private bool _isTold;

    /// <summary>What the player was asked about before, and until when a press still means that.</summary>
    private (Danger? Asked, double Until) _before;

    /// <summary>The next blow, and a bit for each hero whose card is ready. When they change it looks at once.</summary>
    private (Ability? Next, int Ready) _seen;

    public BlowAnswerService(CombatService combatService, IPartyService partyService)
    {
        (_combatService, _partyService) = (combatService, partyService);
        _subscription = Observable.EveryUpdate().Subscribe(_ => Update());
    }

    /// <summary>How often it has decided. Whoever shows that need not look in between.</summary>
    public int Decisions { get; private set; }

    /// <summary>All great blows that are wound up, the soonest first.</summary>
    public IReadOnlyList<Danger> Dangers => _dangers;

    /// <summary>
    /// The one that lands first of those that a card or potion still answers. What only wants patience comes after it, and last what nobody
    /// can help.
    /// </summary>
    public Danger? MostUrgent { get; private set; }

    /// <summary>What another foe asks for meanwhile, if that has its turn after it.</summary>
    public Danger? Next { get; private set; }

    /// <summary>
    /// Whether that asks for something by which the player can still be spared. Nobody else asks for anything meanwhile: two voices at once
    /// are one too many.
    /// </summary>
    public bool IsAsking => MostUrgent is { IsOpen: true, IsGift: false } urgent && (urgent.HasHope || urgent.Call == BlowAnswer.Wait);

    /// <summary>What a press on this hero's card does about the great blow that it goes for.</summary>
    public BlowAnswer? FindUse(int hero) => FindDangerFor(hero)?.Answers[hero];

    /// <summary>The same, if it is the one that the player is asked about. All others come after it.</summary>
    public BlowAnswer? FindUseNow(int hero) => FindDangerFor(hero) is { } danger && danger == MostUrgent ? danger.Answers[hero] : null;

    /// <summary>Whether this card would do what the player is asked for if the foe did not know its trick. Other foes may not know it.</summary>
    public bool IsSeenThrough(Ability card) => MostUrgent is { IsOpen: true } danger && GreatBlows.Stuns(card)
        && GreatBlows.SeesThrough(danger.Blow.AbilitySource.Stats!, card);

    /// <summary>Whether a press on this hero's card would set off a trap, and is not what another foe asks for.</summary>
    public bool IsTrap(int hero)
    {
        bool isTrap = false;
        foreach (var danger in _dangers)
        {
            if (hero >= danger.Answers.Count || danger.Answers[hero] is not { } answer) continue;
            if (answer != BlowAnswer.Wait) return false;
            isTrap = true;
        }
        return isTrap;
    }

    public bool CanDrink(Ability? potion, Ability blow) =>
        potion?.CanCast(target: null) == true && GreatBlows.FindUse(potion, blow) == BlowAnswer.Heal;

    public void Dispose() => _subscription.Dispose();

    /// <summary>Looks at all foes and cards anew. What was decided before is kept if it is as good as anything else.</summary>
    public void Decide()
    {
        Decisions++;
        _heroes = _partyService.LocalPlayerPartyValue?.Members ?? [];
        FindDangers();
        ForeseeLosses();
        foreach (var danger in _dangers) Judge(danger);
        FindExposed();
        var asked = FindMostUrgent();
        bool isTold = asked != null && (asked.HasHope || asked.IsAnyLacking), isNew = isTold && !(_isTold && asked == MostUrgent);
        if (asked != MostUrgent) _before = (MostUrgent, GameTime.RealSeconds + Unread);
        (MostUrgent, _isTold) = (asked, isTold);
        Next = asked == null ? null : _dangers.Find(danger => danger != asked && danger is { IsOpen: true, IsGift: false, IsLost: false }
            && !GreatBlows.AreTwins(asked.Blow, danger.Blow));
        if (isNew && asked is { HasHope: true, IsGift: false, WasGivenTime: false } && IsTooLateToAsk(asked)) GiveTime(asked);
        for (int i = 0; i < _heroes.Length; i++) _heroes[i].BlowToStop = (IsStillMeant(i) ? _before.Asked : FindDangerFor(i))?.Blow;
    }

    /// <summary>Its sign was hidden behind another, or there was no mana for any answer until now.</summary>
    private static bool IsTooLateToAsk(Danger danger) =>
        danger.Blow.RemainingCharge < Answerable && GameTime.Seconds - danger.Blow.BegunAt > Unread;

    private static void GiveTime(Danger danger)
    {
        danger.WasGivenTime = true;
        danger.Blow.HoldBack(AsksAgain);
    }

    private bool IsStillMeant(int hero) => GameTime.RealSeconds < _before.Until && _before.Asked is { IsOpen: true } before
        && _dangers.Contains(before) && before.Answers[hero] is { } answer && answer != BlowAnswer.Wait && !IsTrap(hero);

    /// <summary>
    /// A press goes for what the player is asked about, or else for the next one that it answers. Asked all the time, so it uses no memory.
    /// </summary>
    private Danger? FindDangerFor(int hero)
    {
        if (hero >= _heroes.Length || IsTrap(hero)) return null;
        if (MostUrgent?.Answers[hero] != null) return MostUrgent;
        foreach (var danger in _dangers)
            if (danger.IsAnswerable && danger.Answers[hero] != null) return danger;
        return null;
    }

    /// <summary>It uses no memory while nothing great is wound up.</summary>
    private void Update()
    {
        _nextLook -= GameTime.RealDelta;
        var next = GreatBlows.FindNext(_combatService);
        var now = (next, next != null ? FindReady() : 0);
        if (now == _seen && (next == null ? _dangers.Count == 0 : _nextLook > 0)) return;
        (_seen, _nextLook) = (now, BetweenLooks);
        Decide();
    }

    private int FindReady()
    {
        int ready = 0;
        foreach (var hero in _partyService.LocalPlayerPartyValue?.Members ?? [])
            ready = (ready << 1) + (hero.ReadyCard != null ? 1 : 0);
        return ready;
    }

    private void FindDangers()
    {
        if (!GreatBlows.IsAnyWoundUp(_combatService))
        {
            _dangers.Clear();
            return;
        }
        Danger[] former = [.. _dangers];
        _dangers.Clear();
        foreach (var blow in GreatBlows.FindWoundUp(_combatService).OrderBy(static blow => blow.RemainingCharge))
        {
            var danger = Array.Find(former, danger => danger.Blow == blow) ?? new Danger(blow);
            danger.IsOpen = IsOpen(danger);
            _dangers.Add(danger);
        }
        // Whoever is in danger or caught comes first.
        bool isMoreUrgent = _dangers.Exists(static danger => danger is { IsOpen: true, IsGift: false })
            || Array.Exists(_heroes, static hero => hero.Load != null);
        foreach (var gift in _dangers.Where(static danger => danger.IsGift))
            gift.IsOpen &= !isMoreUrgent && ((gift == MostUrgent && gift.HasHope) || gift.Blow.RemainingCharge >= TimeToTake);
    }

    private void Judge(Danger danger)
    {
        var blow = danger.Blow;
        bool asks = danger is { IsOpen: true, IsGift: false } && GreatBlows.AnswerTo(blow) != BlowAnswer.Wait;
        bool mayLack = asks && ((_isTold && danger == MostUrgent) || !IsTooLateToAsk(danger));
        danger.Judge(
            hero => danger.IsOpen ? FindAnswer(danger, hero) : null, hero => mayLack ? FindLack(blow, _heroes[hero]) : null, _heroes.Length);
        danger.HasHelp = danger.IsAnswerable || (asks && CanDrinkAgainst(blow));
        danger.HasHope = danger.HasHelp || (asks && HasCardFor(blow));
    }

    /// <summary>
    /// Whoever has answered a blow is not asked for a second card, and for one that will hit nobody the first is better kept.
    /// </summary>
    private bool IsOpen(Danger danger)
    {
        var blow = danger.Blow;
        bool isFired = GreatBlows.IsAnswerFired(blow, _heroes), isComing = GreatBlows.IsAnswered(blow, _heroes) || (blow.IsHeldBack && isFired);
        if (isComing) danger.AnsweredAt = GameTime.Seconds;
        if (danger.AnsweredAt is { } last
            && (blow.RemainingCharge < Missed || (!isComing && !(isFired && GameTime.Seconds - last <= Flight)))) AskAgain(danger);
        return danger.AnsweredAt == null && !GreatBlows.IsWasted(blow);
    }

    /// <summary>Whoever was pressed for it has come to nothing. Somebody else has the time to do better, once.</summary>
    private static void AskAgain(Danger danger)
    {
        danger.AnsweredAt = null;
        if (danger.WasAskedAgain) return;
        danger.WasAskedAgain = true;
        danger.Blow.HoldBack(AsksAgain);
    }

    /// <summary>
    /// What the card does about the blow, if its player has time to read that or was told that it is the one that lacks. Where another card says the
    /// same already there is nothing new to read. That it sets off a trap is always told.
    /// </summary>
    private BlowAnswer? FindAnswer(Danger danger, int hero) => _heroes[hero].ReadyCard is { } card
        && (GreatBlows.AnswerTo(danger.Blow) == BlowAnswer.Wait || danger.Blow.RemainingCharge >= (danger.IsAnswerable ? Press : Readable)
            || danger.Answers.ElementAtOrDefault(hero) != null || danger.Lacks.ElementAtOrDefault(hero) != null)
            ? GreatBlows.FindUse(card, danger.Blow) : null;

    private static BlowAnswer? FindLack(Ability blow, Character hero) =>
        hero is { Stats.IsDead: false, ReadyCard: null, AbilitySet.Card: { } card } ? GreatBlows.FindUse(card, blow) : null;

    /// <summary>Of a bunch that lands at once it is the one that costs most.</summary>
    private Danger? FindMostUrgent()
    {
        if (_dangers.Where(static danger => danger.IsOpen).MinBy(RankOf) is not { } first) return null;
        return _dangers
            .Where(danger => danger.IsOpen && RankOf(danger) == RankOf(first)
                && danger.Blow.RemainingCharge - first.Blow.RemainingCharge < AtOnce)
            .MaxBy(danger => danger.Cost + (danger == MostUrgent ? Habit : 0));
    }

    /// <summary>What can still be stopped comes before what only wants patience, and that before what nobody can help.</summary>
    private int RankOf(Danger danger) =>
        GreatBlows.AnswerTo(danger.Blow) == BlowAnswer.Wait ? 1 : danger.HasHelp ? 0 : 2;

    private bool CanDrinkAgainst(Ability blow) =>
        _partyService.LocalPlayerPartyValue?.PartyAbilitySet.PotionAbilities.Any(potion => CanDrink(potion, blow)) == true;

    /// <summary>Whether a card answers it that is ready, or will be in time.</summary>
    /// <param name="within">Seconds after which it has to be ready at the latest.</param>
    public bool HasCardFor(Ability blow, float within = float.PositiveInfinity) => Array.Exists(_heroes, hero =>
        AnswersInTime(hero, blow) && (hero.AbilitySet.Card is not { Phase: AbilityPhase.Cooldown } card || card.RemainingCharge < within));

    /// <summary>Whose card will be the first to do what the player is asked for, as long as nothing does that yet. It uses no memory.</summary>
    public int? FindFirstToAnswer()
    {
        if (MostUrgent is not { IsOpen: true, IsGift: false, HasHelp: false, HasHope: true } asked) return null;
        int? first = null;
        for (int hero = 0; hero < _heroes.Length; hero++)
            if (asked.Lacks[hero] != null && AnswersInTime(_heroes[hero], asked.Blow)
                && (first is not { } other || ChargeOf(hero) < ChargeOf(other))) first = hero;
        return first;

        float? ChargeOf(int hero) => _heroes[hero].AbilitySet.Card?.RemainingCharge;
    }

    private static bool AnswersInTime(Character hero, Ability blow) => !hero.Stats.IsDead
        && hero.AbilitySet.Card is { IsAffordable: true } card && GreatBlows.IsInTime(card, blow) && GreatBlows.FindUse(card, blow) != null;
}
