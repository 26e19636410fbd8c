using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>
/// Puts heroes under something that the others have to clear away: until it has fallen, whoever is below can do nothing. The player presses
/// the card of any friend, who runs there and has them out in a moment. Without that it takes much longer.
/// </summary>
public sealed class AbilityBuryModule : AbilityModule
{
    /// <summary>The share of a heap that no blow clears away while nobody was sent to it.</summary>
    private const float Kept = 0.4f;

    /// <summary>Seconds from one spadeful to the next.</summary>
    private const float Spade = 0.1f;

    /// <summary>The share of their full health that it leaves everybody.</summary>
    private const float Spares = 0.1f;

    /// <summary>What lies on each of them.</summary>
    [Authored(Required = true)] private EnemyConfig _heap = null!;

    /// <summary>What all of it has of the caster's power level.</summary>
    [Authored] private float _share = 0.5f;

    /// <summary>What those below suffer from, for as long as the heap lasts if nobody clears it away.</summary>
    [Authored(Required = true)] private StatusEffectConfig _config = null!;

    /// <summary>What whoever is being dug out has meanwhile.</summary>
    [Authored(Required = true)] private StatusEffectConfig _chosen = null!;

    /// <summary>The share of their full health that those below lose each second.</summary>
    [Authored(Min = 0, Max = 1)] private float _healthEachSecond;

    /// <summary>Seconds before it comes down.</summary>
    [Authored] private float _delay;

    /// <summary>Seconds for which the next one stays below when a hero is free whom nobody chose, however hard the others dig.</summary>
    [Authored(Min = 0)] private float _pause;

    /// <summary>Seconds from the press until a friend has dug somebody out.</summary>
    [Authored(Min = 0)] private float _digging = 1.5f;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private readonly List<(Character Hero, BaseStats Heap)> _buried = [];

    /// <summary>Whoever brings their maker down digs out everybody: nobody else would clear the heaps away.</summary>
    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        Keep(Caster.ObserveIsDead().Where(static dead => dead).Subscribe(_ =>
        {
            foreach (var (_, heap) in _buried.ToArray()) heap.SetHealth(0);
        }));
    }

    public override void Activate(BaseStats[] targets) => Later(_delay, () =>
    {
        if (Caster.IsDead) return;
        Character[] standing = [.. _partyService.LocalPlayerPartyValue?.Members.Where(static hero => !hero.Stats.IsDead) ?? []];
        var buried = standing.Where(hero => targets.Contains(hero.Stats)).Take(standing.Length - 1).ToArray(); // somebody has to dig
        foreach (var hero in buried) Bury(hero, (int)(Caster.GetPowerLevel() * _share / buried.Length));
        if (_buried is [var only]) only.Heap.Held = Kept; // with nobody to choose from, the press itself is what helps
    });

    private void Bury(Character hero, int powerLevel)
    {
        var heap = _combatService.CreateEnemy(
            _heap, powerLevel, hero.Stats.Transform.Position, AbilitySource.Transform.Rotation, AbilitySource.Object.Parent,
            isActive: true);
        hero.Stats.StatusEffects?.AddStatusEffect(_config, heap);
        _buried.Add((hero, heap));
        Keep(heap.ObserveIsDead().Where(static isGone => isGone).Take(1).Subscribe(_ => Free(hero, heap)));
        Keep(Observable.EveryUpdate().TakeWhile(_ => !heap.IsDead).Where(_ => hero.IsAnybodyComing(heap)).Take(1).Subscribe(_ => DigOut(hero, heap)));
        if (_healthEachSecond > 0)
            Keep(Observable.Interval(TimeSpan.FromSeconds(1)).TakeWhile(_ => !heap.IsDead).Subscribe(_ => Freeze(hero.Stats)));
        Later(_config.Duration, () => heap.SetHealth(0));
    }

    private void Freeze(BaseStats hero)
    {
        float harm = MathF.Min(_healthEachSecond, hero.HealthShare - Spares) * hero.GetMaxHealth();
        if (harm <= 0) return;
        hero.ModifyHealth(new HealthChangedSource
        {
            AbilitySet = AbilitySource,
            StatusEffect = _config.StatusEffect,
            Delta = -harm,
            IgnoreEvasion = true,
            IgnoreDefence = true,
            PlayHitVFX = false,
        });
    }

    private void Free(Character hero, BaseStats heap)
    {
        hero.Stats.StatusEffects?.RemoveStatusEffect(_config.StatusEffect!, heap);
        hero.Stats.StatusEffects?.RemoveStatusEffect(_chosen.StatusEffect!, this);
        _buried.Remove((hero, heap));
        if (hero.IsAnybodyComing(heap) && !hero.Stats.IsDead) hero.GetOut();
        if (_buried is not [var next, ..] || next.Hero.IsAnybodyComing(next.Heap)) return;
        next.Heap.Held = Kept;
        Later(_pause, () => next.Heap.Held = 0);
    }

    /// <summary>However strong they are and from wherever they come, it takes as long: players count on it.</summary>
    private void DigOut(Character hero, BaseStats heap)
    {
        heap.Held = 0;
        hero.Stats.StatusEffects?.AddStatusEffect(_chosen, this);
        float spadeful = heap.Health * Spade / _digging;
        Keep(Observable.Interval(TimeSpan.FromSeconds(Spade)).TakeWhile(_ => !heap.IsDead)
            .Subscribe(_ => heap.SetHealth(heap.Health > spadeful ? heap.Health - spadeful : 0)));
    }
}
