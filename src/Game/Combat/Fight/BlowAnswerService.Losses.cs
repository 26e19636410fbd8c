using Talvik.Abilities;
using Talvik.Stats;

namespace Talvik.Fight;

// What is coming: players see on the bars of their heroes what each ring will cost them, and so which one to stop first.
public sealed partial class BlowAnswerService
{
    /// <summary>The share of health with which a hero is as good as beaten: the next plain hits do the rest.</summary>
    private const float NextToNothing = 0.12f;

    /// <summary>The share of health below which a hero is in danger, whatever foes ask for.</summary>
    private const float Little = 0.25f;

    /// <summary>When more heroes than these are in danger, red frames no longer tell whom to help.</summary>
    private const int MostAlarms = 2;

    private readonly Dictionary<BaseStats, float> _losses = [];
    private readonly Dictionary<BaseStats, (Ability Blow, BlowAnswer Call)> _threats = [];
    private readonly Dictionary<BaseStats, Ability> _hindrances = [];
    private readonly HashSet<BaseStats> _exposed = [];

    /// <summary>The share of full health that great blows will take from this hero if nobody does anything more about them.</summary>
    public float FindLoss(BaseStats hero) => _losses.GetValueOrDefault(hero);

    /// <summary>The same, or what it costs to keep their card if a foe has called them. Bars show it.</summary>
    public float FindStake(BaseStats hero) => MathF.Max(FindLoss(hero), GreatBlows.ForeseeSilence(hero));

    /// <summary>Whether this great blow takes no health from them, but leaves something on them.</summary>
    public bool WillHinder(Ability blow, BaseStats hero) => _hindrances.GetValueOrDefault(hero) == blow;

    /// <summary>
    /// The first great blow that will take something from this hero, and what has to be done about it. Their bar and the floor under them
    /// have its colour.
    /// </summary>
    public (Ability Blow, BlowAnswer Call)? FindThreat(BaseStats hero) => _threats.TryGetValue(hero, out var threat) ? threat : null;

    /// <summary>Whether what the player is asked about spares this hero, and only something else would hit them: that has its turn later.</summary>
    public bool IsThreatenedLater(BaseStats hero) => MostUrgent is { Cost: > 0, Blow: var asked } && FindThreat(hero) is { Blow: var other }
        && other != asked && !GreatBlows.AreTwins(asked, other) && !GreatBlows.WillStrike(asked, hero);

    /// <summary>Whether great blows would fell this hero, or nearly so. Nobody else is worth healing because of them.</summary>
    public bool IsDoomed(BaseStats hero) => !hero.IsDead && FindLoss(hero) > 0 && FindLoss(hero) > hero.HealthShare - NextToNothing;

    /// <summary>
    /// Whether this hero may fall any moment: little health is left, or what foes have announced would take all of it. Then every bar of theirs is
    /// red. It is asked in every frame and uses no memory.
    /// </summary>
    public bool IsInDanger(BaseStats hero) => !hero.IsDead && (hero.HealthShare < Little || WouldFall(hero));

    /// <summary>Whether players should be alarmed about that: of many only about the weakest.</summary>
    public bool IsAlarming(BaseStats hero)
    {
        if (!IsInDanger(hero)) return false;
        int others = 0;
        bool isWeakest = true;
        foreach (var member in _partyService.LocalPlayerPartyValue?.Members ?? [])
        {
            if (member.Stats == hero || !IsInDanger(member.Stats)) continue;
            others++;
            isWeakest &= hero.HealthShare <= member.Stats.HealthShare;
        }
        return isWeakest || others < MostAlarms;
    }

    /// <summary>Whether nothing stops that any more. Whatever helps them had better come before it.</summary>
    public bool IsExposed(BaseStats hero) => _exposed.Contains(hero) && IsDoomed(hero);

    private void ForeseeLosses()
    {
        _losses.Clear();
        _threats.Clear();
        _hindrances.Clear();
        BaseStats? falling = null;
        foreach (var danger in _dangers)
        {
            danger.Cost = 0;
            if (!Threatens(danger)) continue;
            if (GreatBlows.OnlyHinders(danger.Blow))
                foreach (var hero in danger.Blow.FindTargets()) _hindrances.TryAdd(hero, danger.Blow);
            foreach (var hero in _heroes)
            {
                if (!GreatBlows.WillStrike(danger.Blow, hero.Stats)) continue;
                float loss = GreatBlows.ForeseeLoss(danger.Blow, hero.Stats);
                danger.Cost += loss;
                if (loss > 0) _threats.TryAdd(hero.Stats, (danger.Blow, danger.Call));
                _losses[hero.Stats] = MathF.Min(hero.Stats.HealthShare, FindLoss(hero.Stats) + loss);
            }
            SpareOthers(danger.Blow, ref falling);
        }
    }

    /// <summary>Only one of those falls whom this blow takes all from, or another one a moment before.</summary>
    private void SpareOthers(Ability blow, ref BaseStats? falling)
    {
        if (falling == null && !_combatService.SparesHeroes(blow.RemainingCharge))
            foreach (var hero in _heroes)
                if (WouldFall(hero.Stats) && !(falling?.HealthShare <= hero.Stats.HealthShare)) falling = hero.Stats;
        foreach (var hero in _heroes)
            if (hero.Stats != falling && WouldFall(hero.Stats)) _losses[hero.Stats] = MathF.Max(0, hero.Stats.HealthShare - CombatService.Sliver);
    }

    private bool WouldFall(BaseStats hero) => !hero.IsDead && FindLoss(hero) >= hero.HealthShare;

    private void FindExposed()
    {
        _exposed.Clear();
        foreach (var danger in _dangers)
        {
            if (danger.HasHope || !Threatens(danger)) continue;
            foreach (var hero in _heroes)
                if (GreatBlows.WillStrike(danger.Blow, hero.Stats)) _exposed.Add(hero.Stats);
        }
    }

    private static bool Threatens(Danger danger) => danger.IsOpen && GreatBlows.AnswerTo(danger.Blow) != BlowAnswer.Wait;
}
