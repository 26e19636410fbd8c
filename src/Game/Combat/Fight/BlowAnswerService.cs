using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Parties;

namespace Talvik.Fight;

/// <summary>
/// Decides who answers which great blow. Cards, the signs over foes and presses all go by it: a number over a foe means that this card stops it. Each
/// card that would help goes for one foe, and is named for all that it stops on the way. The best are marked.
/// </summary>
public sealed partial class BlowAnswerService : IDisposable
{
    /// <summary>Seconds for which a word or number has to stay true when it appears: nobody reads it and presses sooner.</summary>
    public const float Readable = 1.2f;

    private const float BetweenLooks = 0.1f;

    /// <summary>The share of a hero's health by which another blow has to cost more before the player is asked about that instead.</summary>
    private const float Habit = 0.3f;

    /// <summary>Seconds that an answer may still fly once its cast is over.</summary>
    private const float Flight = 0.8f;

    private readonly CombatService _combatService;
    private readonly IPartyService _partyService;
    private readonly PracticeService _practiceService;
    private readonly IDisposable _subscription;
    private readonly List<Danger> _dangers = [];

    /// <summary>When each blow was last seen to be as good as stopped.</summary>
    private readonly Dictionary<Ability, double> _answered = [];

    private Character[] _heroes = [];
    private float _nextLook;

    /// <summary>The next blow, and a bit for each hero whose card is ready. When they change it looks at once.</summary>
    private (Ability? Next, int Ready) _seen;

    /// <summary>For each hero the blow whose sign is to name them.</summary>
    private Ability?[] _names = [];

    /// <summary>Whose cards are better than the others that would do it as well.</summary>
    private bool[] _areBest = [];

    public BlowAnswerService(CombatService combatService, IPartyService partyService, PracticeService practiceService)
    {
        (_combatService, _partyService, _practiceService) = (combatService, partyService, practiceService);
        _subscription = Observable.EveryUpdate().Subscribe(_ => Update());
    }

    /// <summary>How often it has decided. Whoever shows that need not look in between.</summary>
    public int Decisions { get; private set; }

    /// <summary>All great blows that are wound up, the soonest first.</summary>
    public IReadOnlyList<Danger> Dangers => _dangers;

    /// <summary>
    /// The next one that a card or potion still answers, and of several that come together the one that costs most. What only wants patience comes after it,
    /// and last what nobody can help.
    /// </summary>
    public Danger? MostUrgent { get; private set; }

    /// <summary>
    /// How a press on this hero's card would keep a great blow from coming, the next one that it can; none if it keeps off nothing. This alone is what
    /// the mark on a card means while one is wound up.
    /// </summary>
    public BlowAnswer? FindUse(int hero)
    {
        if (IsTrap(hero) || hero >= _heroes.Length || _heroes[hero].ReadyCard is not { } card) return null;
        foreach (var danger in _dangers)
            if (danger is { IsOpen: true, HasHope: true } && GreatBlows.FindUse(card, danger.Blow) is { } use and not BlowAnswer.Wait) return use;
        return null;
    }

    /// <summary>Whether a press on this hero's card would set off a trap. Whatever else it would do, that comes first.</summary>
    public bool IsTrap(int hero)
    {
        foreach (var danger in _dangers)
            if (hero < danger.Answers.Count && danger.Answers[hero] == BlowAnswer.Wait) return true;
        return false;
    }

    /// <summary>Whether this hero's card is one of the best for what it is named for. All that would do it are named, or they would seem useless.</summary>
    public bool IsBest(int hero) => hero < _areBest.Length && _areBest[hero];

    /// <summary>The blow whose sign names this hero's card.</summary>
    public Danger? FindNamed(int hero) => hero < _heroes.Length && _heroes[hero] is { ReadyCard: not null, NamedFor: { } blow }
        ? _dangers.Find(danger => danger.Blow == blow) : null;

    public static bool CanDrink(Ability? potion, Ability blow) => potion?.CanCast(target: null) == true && GreatBlows.FindUse(potion, blow) == BlowAnswer.Heal;

    public void Dispose() => _subscription.Dispose();

    /// <summary>Looks at all foes and cards anew. What was decided before is kept if it is as good as anything else.</summary>
    public void Decide()
    {
        Decisions++;
        _heroes = _partyService.LocalPlayerPartyValue?.Members ?? [];
        if (_names.Length != _heroes.Length) (_names, _areBest) = (new Ability?[_heroes.Length], new bool[_heroes.Length]);
        Array.Clear(_names);
        FindDangers();
        ForeseeLosses();
        MostUrgent = FindMostUrgent();
        if (_dangers.Count > 0) Share();
        foreach (var danger in _dangers) danger.EndedBy = [.. Enumerable.Range(0, _names.Length).Where(hero => Ends(hero, danger))];
        for (int i = 0; i < _heroes.Length; i++) _heroes[i].NamedFor = _names[i];
    }

    /// <summary>It uses no memory while nothing great is wound up.</summary>
    private void Update()
    {
        _nextLook -= GameTime.RealDelta;
        var next = GreatBlows.FindNext(_combatService);
        var now = (next, next != null ? FindReady() : 0);
        if (now == _seen && (next == null || _nextLook > 0)) return;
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
            _answered.Clear();
            return;
        }
        Danger[] former = [.. _dangers];
        _dangers.Clear();
        foreach (var blow in GreatBlows.FindWoundUp(_combatService).OrderBy(static blow => blow.RemainingCharge))
        {
            var danger = Array.Find(former, danger => danger.Blow == blow) ?? new Danger(blow);
            // Its sign has said that no card is left. One that recharges in the last moment changes nothing: nobody could read that and press.
            bool isGivenUp = danger is { IsOpen: true, HasHope: false } && blow.RemainingCharge < BlowRing.Notice;
            danger.IsOpen = IsOpen(blow);
            danger.Judge(hero => danger.IsOpen ? FindAnswer(danger, hero) : null, _heroes.Length);
            danger.HasHope = danger.IsAnswerable
                || (danger.IsOpen && GreatBlows.AnswerTo(blow) != BlowAnswer.Wait && (CanDrinkAgainst(blow) || (!isGivenUp && WillHelp(blow))));
            _dangers.Add(danger);
        }
    }

    /// <summary>Whoever has answered a blow is not asked for a second card, and for one that will hit nobody the first is better kept.</summary>
    private bool IsOpen(Ability blow)
    {
        if (GreatBlows.IsAnswered(blow, _heroes)) _answered[blow] = GameTime.Seconds;
        return !GreatBlows.IsWasted(blow) && (!_answered.TryGetValue(blow, out double last) || GameTime.Seconds - last > Flight);
    }

    /// <summary>What the card does about the blow, if its player has time to read that. That it sets off a trap is always told.</summary>
    private BlowAnswer? FindAnswer(Danger danger, int hero) => _heroes[hero].ReadyCard is not { } card ? null
        : GreatBlows.AnswerTo(danger.Blow) == BlowAnswer.Wait ? danger.IsSetOffBy(card) ? BlowAnswer.Wait : null
        : (danger.Blow.RemainingCharge >= Readable || danger.Answers.ElementAtOrDefault(hero) != null) ? GreatBlows.FindUse(card, danger.Blow) : null;

    private Danger? FindMostUrgent() => _dangers.Where(static danger => danger.IsOpen).GroupBy(danger =>
        GreatBlows.AnswerTo(danger.Blow) == BlowAnswer.Wait ? 1
        : danger.IsAnswerable || CanDrinkAgainst(danger.Blow) ? 0 : 2).MinBy(static rank => rank.Key) is { } next
            ? next.TakeWhile(danger => danger.Blow.RemainingCharge < next.First().Blow.RemainingCharge + Readable)
                .MaxBy(danger => danger.Cost + (danger == MostUrgent ? Habit : 0))
            : null;

    private bool CanDrinkAgainst(Ability blow) =>
        _partyService.LocalPlayerPartyValue?.PartyAbilitySet.PotionAbilities.Any(potion => CanDrink(potion, blow)) == true;

    private bool WillHelp(Ability blow) => Array.Exists(_heroes, hero => !hero.Stats.IsDead
        && hero.AbilitySet.Card is { IsAffordable: true } card && GreatBlows.IsInTime(card, blow) && GreatBlows.FindUse(card, blow) != null);
}
