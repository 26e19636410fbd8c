using Engine.Loop;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Settings;

namespace Fights.Players;

/// <summary>A simple routine that plays by hand: looks again and again, and does the first thing that fits.</summary>
public sealed class HandPlay : IPlayer
{
    private const float AfterShowtime = 0.15f;

    /// <summary>Seconds before a great blow from which on nothing helps against it.</summary>
    private const float TooLate = 0.3f;

    /// <summary>The share of health below which a tank keeps nothing back.</summary>
    private const float InDanger = 0.35f;

    /// <summary>The share of health that everybody must have to dare anything: a great blow takes more than half of it.</summary>
    private const float Bold = 0.75f;

    /// <summary>The share of great blows for which whoever dares to stop them late is too late.</summary>
    private const float Fumbles = 0.1f;

    /// <summary>Seconds until a foe is covered by what a card throws.</summary>
    private const float Coating = 1;

    /// <summary>Whose cards leave something on foes that bursts when another makes them dizzy.</summary>
    private static readonly string[] Coaters = ["pim", "kez", "marlo", "juno", "vex", "corin"];

    private readonly CardAdviceService _advice;
    private readonly BlowAnswerService _blowAnswers;
    private readonly CombatService _combat;
    private readonly FinishService _finishes;
    private readonly PlayerController _keys;
    private readonly Skill _skill;
    private readonly Random _random = new(Seed: 1);
    private readonly List<float> _deeds = [];
    private float _nextLook;

    /// <summary>What it makes of each great blow that is wound up: it makes up its mind when it sees the sign.</summary>
    private readonly Dictionary<Ability, Mind> _minds = [];

    /// <summary>What foes have announced, and whether it keeps a card for that.</summary>
    private readonly Dictionary<Ability, bool> _foretold = [];

    /// <summary>The great blow that it is about to stop late. Until then it touches nothing that would.</summary>
    private Ability? _awaited;
    private Fight _fight = null!;
    private Character[] _heroes = [];

    /// <summary>Shares of health: of the most hurt hero, of all living heroes on average, and of all foes together.</summary>
    private float _lowest, _average, _left;

    public HandPlay(FightGame game, Skill skill)
    {
        _skill = skill;
        _nextLook = skill.FirstLook;
        game.Service<SettingsService>().SetAutoPlayActive(false);
        _blowAnswers = game.Service<BlowAnswerService>();
        _advice = game.Service<CardAdviceService>();
        _combat = game.Service<CombatService>();
        _finishes = game.Service<FinishService>();
        _keys = game.Loop.Scenes.FindAll<PlayerController>()[0];
        Chances = new Chances(_combat, _finishes, skill.BetweenLooks);
    }

    /// <summary>What the fight has left to it.</summary>
    public Chances Chances { get; }

    /// <summary>
    /// The seconds between its deeds, from the start of a fight to its end. A good hand never waits with what makes sense, so in them there
    /// was nothing to choose.
    /// </summary>
    public float[] Waits(float end) => [.. _deeds.Append(end).Zip(_deeds.Prepend(0), static (now, last) => now - last)];

    /// <summary>Mana for the answer to what is wound up or announced, if it keeps any.</summary>
    private float Kept => _foretold.Where(static blow => blow.Value).Select(static blow => blow.Key).Append(_awaited).OfType<Ability>()
        .Select(blow => _heroes.Where(hero => GreatBlows.IsMeantFor(hero, blow)).Select(static hero => hero.Own().ManaCost).DefaultIfEmpty(0).Min())
        .DefaultIfEmpty(0).Max();

    private bool IsBossFight =>
        _combat.ActiveEnemies.Any(static foe => EnemyConfig.Of(foe) is { IsBoss: true });

    private bool IsFree => _skill.Muses == 0 || _fight.Seconds >= _deeds.LastOrDefault() + _skill.Muses;

    /// <summary>Nobody presses two cards in one movement.</summary>
    private bool IsPressing => _deeds.Count > 0 && _fight.Seconds < _deeds[^1] + _skill.Press;

    public void Step(Fight fight)
    {
        if (fight.Seconds < _nextLook) return;
        _nextLook = fight.Seconds + (_combat.ShowTimeInstance.Ability == null ? _skill.BetweenLooks : AfterShowtime);
        if (_combat.ShowTimeInstance.Ability != null) return;

        (_fight, _heroes) = (fight, Array.FindAll(fight.Heroes, static hero => !hero.Stats.IsDead));
        float[] health = Array.ConvertAll(_heroes, static hero => hero.Stats.HealthShare);
        (_lowest, _average) = (health.Min(), health.Average());
        _left = fight.Foes.Sum(static foe => foe.Health) / fight.Foes.Sum(static foe => foe.GetMaxHealth());
        Chances.Look(fight, _heroes);
        LookAhead();
        if (IsPressing) return;
        if (AnswerRing() || (IsFree && _random.NextSingle() < _skill.Attention && (Heal() || Drink() || Strike())))
            _deeds.Add(fight.Seconds);
    }

    /// <summary>The last card that answers what a foe has announced is kept for it.</summary>
    private bool IsKept(Character hero) => _foretold.Any(blow => blow.Value && IsChosenFor(hero, blow.Key)
        && !_heroes.Any(other => other != hero && IsChosenFor(other, blow.Key) && other.ReadyCard != null));

    /// <summary>Whether this hero does what it wants to do about the blow, perhaps one of two things.</summary>
    private bool IsChosenFor(Character hero, Ability blow) => GreatBlows.CallTo(hero, blow) is { } call
        && (GreatBlows.CallOf(blow) != BlowAnswer.Either || call == (_skill.Prefers ?? GreatBlows.FindBetter(blow, _combat)));

    private bool LeavesEnough(Ability card) => _fight.Party.Mana >= card.ManaCost + Kept;

    /// <summary>It makes up its mind when it sees the announcement.</summary>
    private void LookAhead()
    {
        Ability[] coming = [.. _combat.ActiveEnemies.Select(GreatBlows.FindForetold).OfType<Ability>()];
        foreach (var blow in _foretold.Keys.Except(coming).ToArray()) _foretold.Remove(blow);
        foreach (var blow in coming) _foretold.TryAdd(blow, _random.NextSingle() < _skill.Keeps);
        foreach (var blow in GreatBlows.FindWoundUp(_combat))
            if (!_minds.TryGetValue(blow, out var mind) || mind.BegunAt != blow.BegunAt)
                _minds[blow] = new Mind(blow.BegunAt, _random.NextSingle() < _skill.Answers, _random.NextSingle() < Fumbles);
    }

    private static bool IsAtFoes(Ability ability) => ability.TargetType.HasFlag(AbilityTargetType.Enemy);

    private static IEnumerable<Ability> Choices(Character hero) => new[] { hero.Own(), hero.AbilitySet.Supercharge }.OfType<Ability>();

    /// <summary>Makes the maker of the next ring dizzy if that comes in time, and shields against a blow for everybody.</summary>
    private bool AnswerRing()
    {
        _awaited = null;
        var ring = GreatBlows.FindWoundUp(_combat)
            .Where(ring => ring.RemainingCharge > TooLate && _minds[ring].Answers && !GreatBlows.IsAnswered(ring, _heroes)
                && GameTime.Seconds - ring.BegunAt >= _skill.Reaction).MinBy(static ring => ring.RemainingCharge);
        if (ring == null) return false;
        if (!_skill.OnlyObeys && !_skill.IsHasty && CoatBefore(ring)) return true;
        _awaited = _skill.Dares && _lowest > Bold && !IsShortOfMana(ring) && MayWait(ring) ? ring : null;
        if (_awaited != null) return false;
        if (PressAny((hero, ability) => IsChosenFor(hero, ring) && GreatBlows.Stops(ability, ring))
            || PressAny((_, ability) => GreatBlows.Stops(ability, ring))) return true;
        return ring is { CastType: AbilityCastType.Self, RemainingCharge: < 1.3f }
            && PressAny(static (_, ability) =>
                !IsAtFoes(ability) && ability.OnCastModules.Exists(static module => module is AbilityShieldModule));
    }

    /// <summary>
    /// Whoever stops a blow also breaks what sticks to the foes around. So it is put there first, if there is time, mana and a crowd.
    /// </summary>
    private bool CoatBefore(Ability ring) => _combat.ActiveEnemies.Count(static foe => !foe.IsDead) > 1
        && _heroes.Any(hero => Choices(hero).Any(card => card.CanCast(target: null) && GreatBlows.Stops(card, ring, later: Coating)
            && _combat.FindCombos(card).Count == 0))
        && Coat();

    private bool Coat() => _heroes.Any(hero => Array.IndexOf(Coaters, hero.ID) >= 0
        && LeavesEnough(hero.Own()) && Press(hero, hero.Own()));

    /// <summary>Whether nothing would be left for a hit. An early answer brings some of it back.</summary>
    private bool IsShortOfMana(Ability ring) =>
        !GreatBlows.IsLate(ring) && _fight.Party.Mana < 2 * _heroes.Average(static hero => hero.Own().ManaCost);

    /// <summary>Until it can be stopped late, as long as somebody who could do it now still can at the next look.</summary>
    private bool MayWait(Ability ring) => GreatBlows.AnswerTo(ring) == BlowAnswer.Stop && !GreatBlows.IsHasty(ring)
        && (_minds[ring].Fumbles || !GreatBlows.IsLate(ring))
        && _heroes.Any(hero => Choices(hero).Any(ability => ability.CanCast(target: null)
            && GreatBlows.FindUse(ability, ring, later: _minds[ring].Fumbles ? 0 : _skill.BetweenLooks) == BlowAnswer.Stop));

    private bool Strike() => _skill switch
    {
        { IsHasty: true } or { FollowsCards: true } => PressAny(static (_, _) => true) || Summon(),
        { OnlyObeys: true } => Summon() || StrikeOpenFoe(),
        _ => Burst() || Finish() || UseSupercharge() || Summon() || UseAbility(),
    };

    /// <summary>What sticks to several foes.</summary>
    private bool Burst() => PressAny((hero, card) => !IsKept(hero) && LeavesEnough(card) && _combat.FindCombos(card).Count > 1);

    /// <summary>Whoever would fall to a card now.</summary>
    private bool Finish() => PressAny((hero, card) => hero == _finishes.By && !IsKept(hero) && LeavesEnough(card) && card == hero.ReadyCard);

    /// <summary>What says "Hit hard!": all that strikes a foe that stands open.</summary>
    private bool StrikeOpenFoe() => _combat.ActiveEnemies.FirstOrDefault(static foe => !foe.IsDead && GreatBlows.FindOpening(foe) != null) is { } open
        && PressAny((_, ability) => GreatBlows.UsesOpening(ability, open, _combat));

    private bool Heal() => PressAny((hero, ability) =>
        hero.Config.Role == CharacterRole.Healer && !((IsKept(hero) || WouldForgoOpening(hero)) && _lowest > InDanger)
        && IsWorthHealing(hero, ability));

    /// <summary>Whether a foe leaves the choice, and it wants the other answer.</summary>
    private bool WouldForgoOpening(Character healer) => GreatBlows.FindWoundUp(_combat)
        .Any(blow => GreatBlows.CallOf(blow) == BlowAnswer.Either && _minds[blow].Answers && !IsChosenFor(healer, blow));

    private bool Drink()
    {
        var party = _fight.Party;
        return (_lowest < InDanger || _average < 0.5f) && party.PotionAbilitiesValue is [var potion, ..]
            && party.PartyAbilitySet.TryAbility(potion, target: null);
    }

    private bool IsWorthHealing(Character healer, Ability ability)
    {
        if (ability.Type != AbilityType.SuperchargeAbility)
            return healer.ID switch { "odell" => _lowest < 0.85f, "juno" => _lowest < 0.9f, _ => _lowest < 0.8f || _average < 0.93f };
        if (IsAtFoes(ability)) return _left > 0.3f;
        bool raises = _heroes.Length < _fight.Heroes.Length
            && ability.OnCastModules.Exists(static module => module is AbilityResurrectionModule);
        return raises || _average < 0.8f || _lowest < 0.5f;
    }

    private bool UseSupercharge() =>
        PressAny((hero, ability) => hero.Config.Role != CharacterRole.Healer && ability.Type == AbilityType.SuperchargeAbility
        && !IsKept(hero) && (IsAtFoes(ability) ? _left > 0.12f : _average < 0.75f || _lowest < 0.45f));

    private bool Summon()
    {
        if (_left <= 0.3f || _fight.Party.PartySummonAbility?.CanCast(target: null) != true) return false;
        _keys.TriggerSummon();
        return true;
    }

    private bool UseAbility()
    {
        if (_left < 0.08f && !IsBossFight && !_combat.ActiveEnemies.Any(static foe => foe.KeptForCard > 0)) return false;
        foreach (var hero in _heroes.Where(static hero => hero.Config.Role != CharacterRole.Healer)
            .OrderBy(static hero => hero.Config.Role != CharacterRole.DPS))
        {
            var ability = hero.Own();
            if (!IsKept(hero) && LeavesEnough(ability) && Press(hero, ability)) return true;
        }
        return false;
    }

    private bool PressAny(Func<Character, Ability, bool> fits) =>
        _heroes.Any(hero => Choices(hero).Any(ability => ability.CanCast(target: null) && fits(hero, ability) && Press(hero, ability)));

    /// <summary>Whether the card asks to be pressed, and does not only offer something.</summary>
    private bool IsTold(Character hero) => _advice.Look()[Array.IndexOf(_fight.Heroes, hero)].IsOrder;

    /// <summary>Nobody sees that a hero is busy, or a step too far away: a card that says what a foe asks for is pressed.</summary>
    private bool LooksReady(AbilityAvailabilityState state) => GreatBlows.IsAnyWoundUp(_combat)
        && state is AbilityAvailabilityState.ThisAbilityIsCasting or AbilityAvailabilityState.NoTargetsInRange;

    /// <summary>A full supercharge takes the place of the own ability.</summary>
    private bool Press(Character hero, Ability ability)
    {
        if ((hero.AbilitySet.CanCast(ability) is var state and not AbilityAvailabilityState.Ready && !LooksReady(state))
            || (ability.Type != AbilityType.SuperchargeAbility && hero.AbilitySet.Supercharge?.ChargeModule.IsDone == true)
            || (_awaited != null && GreatBlows.Stops(ability, _awaited)) || (_skill.FollowsCards && !IsTold(hero))
            || (_blowAnswers.IsTrap(Array.IndexOf(_fight.Heroes, hero)) && _minds.Any(static mind => GreatBlows.AnswerTo(mind.Key) == BlowAnswer.Wait
                && mind.Key.Phase == AbilityPhase.Casting && mind.Value.Answers))) return false;
        Chances.CountPress(ability);
        _keys.TriggerAbility(Array.IndexOf(_fight.Heroes, hero));
        return true;
    }

    /// <param name="Answers">Whether it will answer this blow, or wait if it is asked to.</param>
    /// <param name="Fumbles">Whether it would be too late if it dared to wait.</param>
    private readonly record struct Mind(double BegunAt, bool Answers, bool Fumbles);
}
