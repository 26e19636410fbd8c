using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>
/// Puts heroes under something that the others have to clear away: until then, whoever is below can do nothing. The player presses the card of any
/// friend, who runs there and has all of them out in a moment. Without that it takes much longer.
/// </summary>
public sealed class AbilityBuryModule : AbilityModule
{
    /// <summary>The share of a heap that is held, so that no card claims it would fell it.</summary>
    private const float Held = 0.1f;

    /// <summary>The share of their full health that it leaves everybody.</summary>
    private const float Spares = 0.1f;

    /// <summary>What lies on each of them.</summary>
    [Authored(Required = true)] private EnemyConfig _heap = null!;

    /// <summary>What all of it has of the caster's power level.</summary>
    [Authored] private float _share = 0.5f;

    /// <summary>What those below suffer from, for as long as the heap lasts if nobody clears it away.</summary>
    [Authored(Required = true)] private StatusEffectConfig _config = null!;

    /// <summary>The share of their full health that those below lose each second.</summary>
    [Authored(Min = 0, Max = 1)] private float _healthEachSecond;

    /// <summary>How it falls on each of them. Its shadow is seen before, and whoever stands in one is buried.</summary>
    [Authored(Required = true)] private FallingLoad _fall = null!;

    /// <summary>Seconds from the first sight of the shadow until it has come down.</summary>
    [Authored(Min = 0)] private float _delay = 1.8f;

    /// <summary>Seconds from the press until a friend has got them out, from wherever: players have to feel that it was theirs.</summary>
    [Authored(Min = 0)] private float _digging = 0.5f;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private readonly List<BaseStats> _heaps = [];
    private readonly List<FallingLoad> _falling = [];

    /// <summary>Whoever brings their maker down digs out everybody: nobody else would clear the heaps away.</summary>
    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        Keep(Caster.ObserveIsDead().Where(static dead => dead).Subscribe(_ =>
        {
            foreach (var heap in _heaps.ToArray()) heap.SetHealth(0);
            foreach (var load in _falling)
                if (!load.IsDestroyed) load.Object.Destroy();
        }));
    }

    public override void Activate(BaseStats[] targets)
    {
        var caught = FindCaught(hero => targets.Contains(hero.Stats));
        _falling.Clear();
        foreach (var hero in caught)
        {
            var load = _fall.Copy(hero.Stats.Transform.Position, Quaternion.Identity);
            load.Begin(hero, _delay);
            _falling.Add(load);
        }
        Later(_delay, () =>
        {
            if (Caster.IsDead) return;
            var buried = FindCaught(caught.Contains);
            foreach (var hero in buried) Bury(hero, (int)(Caster.GetPowerLevel() * _share / buried.Length));
        });
    }

    /// <summary>Somebody is always left to dig.</summary>
    private Character[] FindCaught(Func<Character, bool> isMeant)
    {
        Character[] standing = [.. _partyService.LocalPlayerPartyValue?.Members.Where(static hero => !hero.Stats.IsDead) ?? []];
        return [.. standing.Where(isMeant).Take(standing.Length - 1)];
    }

    private void Bury(Character hero, int powerLevel)
    {
        var heap = _combatService.CreateEnemy(
            _heap, powerLevel, hero.Stats.Transform.Position, AbilitySource.Transform.Rotation, AbilitySource.Object.Parent,
            isActive: true);
        (heap.IgnoreDamage, heap.Held) = (true, Held); // only whoever digs clears it away
        if (hero.Stats.StatusEffects?.AddStatusEffect(_config, heap) == null)
        {
            heap.SetHealth(0); // whoever shakes it off stands there as before, and needs nobody
            return;
        }
        _heaps.Add(heap);
        bool isDugOut = false;
        Keep(heap.ObserveIsDead().Where(static isGone => isGone).Take(1).Subscribe(_ =>
        {
            hero.Stats.StatusEffects?.RemoveStatusEffect(_config.StatusEffect!, heap);
            _heaps.Remove(heap);
            if (isDugOut && !hero.Stats.IsDead) hero.GetOut();
        }));
        Keep(Observable.EveryUpdate().TakeWhile(_ => !heap.IsDead).Where(_ => hero.IsAnybodyDigging).Take(1).Subscribe(_ =>
        {
            isDugOut = true;
            Later(_digging, () => heap.SetHealth(0));
        }));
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
}
