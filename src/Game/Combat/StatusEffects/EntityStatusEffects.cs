using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Common.Objects;
using Talvik.Config;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.StatusEffects;

/// <summary>The status effects that run on a fighter, and the rules by which they stack.</summary>
public sealed class EntityStatusEffects : Behaviour
{
    /// <summary>Seconds for which whoever leads a fight reels at most.</summary>
    private const float Reels = 0.5f;

    private readonly CurrentValue<List<StatusEffectInstance>> _activeEffectInstances = new([]);
    private readonly Event<StatusEffect> _statusEffectBlocked = new();

    [Inject] private readonly IConfigService _configService = null!;
    [Inject] private readonly CombatService _combatService = null!;

    private BaseStats _stats = null!;
    private int _maxStatAdjustmentEffects;

    public EntityComponentCache ComponentCache { get; private set; } = null!;

    /// <summary>The running effects, oldest first. The list is changed in place: copy it to keep its contents.</summary>
    public IReadOnlyList<StatusEffectInstance> ActiveEffectInstancesValue => _activeEffectInstances.Value;

    public Observable<List<StatusEffectInstance>> ObserveActiveEffectInstances() => _activeEffectInstances;

    /// <summary>Tells of each effect that a resistance has blocked.</summary>
    public Observable<StatusEffect> ObserveStatusEffectBlocked() => _statusEffectBlocked;

    /// <returns>None when the effect was not applied.</returns>
    public StatusEffectInstance? AddStatusEffect(StatusEffectConfig? config, object? source)
    {
        if (config?.StatusEffect is not { } effect || _stats.IsDead) return null; // a revived fighter begins without any
        if (source is AbilityModule { BaseAbility: var played } && _stats.Expects(played)) return null;
        if (config.Chance < 1 && (IsTooGreatForLuck(effect) || GameRandom.Between(0, 1) >= config.Chance)) return null;
        if (effect.EffectingStat == Stat.Stun && source is AbilityModule { BaseAbility: var trick } && GreatBlows.SeesThrough(_stats, trick))
        {
            _combatService.SawThrough(_stats);
            return null;
        }
        if (effect.EffectingStat == Stat.Stun && source is AbilityModule && ComponentCache.GetCachedComponent<Character>() is { } hero
            && GreatBlows.IsLastHelp(hero, _combatService)) return null; // or it would ask for what nobody can do
        if (IsResisted(effect, source))
        {
            _statusEffectBlocked.Publish(effect);
            return null;
        }
        if (!MakeRoomFor(effect)) return null;
        var begun = Begin(config, effect, source);
        if (effect.EffectingStat == Stat.Stun && source is AbilityModule { BaseAbility: var card }) _combatService.MadeDizzy(_stats, card);
        return begun;
    }

    /// <param name="source">None matches every source.</param>
    public void RemoveStatusEffect(StatusEffect statusEffect, object? source = null) => Cancel(statusEffect, source);

    /// <param name="source">None matches every source.</param>
    public void RemoveAllStatusEffects(object? source = null) => Cancel(null, source);

    public bool HasStatusEffect(StatusEffect statusEffect, object? source = null) => CountStatusEffectInstances(statusEffect, source) > 0;

    public int CountStatusEffectInstances(StatusEffect statusEffect, object? source = null)
    {
        int count = 0;
        foreach (var instance in _activeEffectInstances.Value)
            if (Matches(instance, statusEffect, source)) count++;
        return count;
    }

    /// <summary>Whether it never lands on this fighter.</summary>
    public bool ShakesOff(StatusEffect effect) =>
        _stats.Config?.StatusEffectResistances is { } resistances && Array.IndexOf(resistances, effect) >= 0;

    protected override void OnCreated()
    {
        ComponentCache = EntityComponentCache.CreateCache(this);
        _stats = ComponentCache.GetCachedComponent<BaseStats>()!;
        Keep(_stats.ObserveIsDead().Subscribe(isDead =>
        {
            if (isDead) RemoveAllStatusEffects();
        }));
        Keep(_configService.ObserveConfig<CombatConfig>().Subscribe(config => _maxStatAdjustmentEffects = config.MaxStatAdjustmentEffects));
    }

    protected override void OnDestroyed()
    {
        foreach (var instance in _activeEffectInstances.Value) instance.Dispose();
    }

    private static bool Matches(StatusEffectInstance instance, StatusEffect? statusEffect, object? source) =>
        (statusEffect == null || instance.StatusEffect == statusEffect) && (source == null || ReferenceEquals(instance.Source, source));

    private bool IsResisted(StatusEffect effect, object? source) =>
        ShakesOff(effect) || (effect.EffectingStat == Stat.Stun && source is AbilityModule { BaseAbility: var ability }
            && GreatBlows.IsWithstood(ability, _stats));

    /// <summary>A boss who sways looks worth a card. It does so only when it is: while it stands open, or as its great blow is stopped.</summary>
    private bool OnlyReels(StatusEffect effect) => effect.EffectingStat == Stat.Stun && EnemyConfig.Of(_stats) is { LeadsFight: true }
        && !GreatBlows.WindsUp(_stats) && GreatBlows.FindOpening(_stats) == null;

    /// <summary>Only cards that say so stop a great blow.</summary>
    private bool IsTooGreatForLuck(StatusEffect effect) => effect.EffectingStat == Stat.Stun && GreatBlows.WindsUp(_stats);

    /// <returns>False when the new effect and a running opposite have cancelled each other out.</returns>
    private bool MakeRoomFor(StatusEffect effect)
    {
        var oldest = _activeEffectInstances.Value.Find(running => running.StatusEffect.StatusEffectGroup == effect.StatusEffectGroup);
        if (oldest == null) return true;
        if (effect.StatusEffectGroup != StatusEffectGroup.StatAlteration)
        {
            RemoveStatusEffect(oldest.StatusEffect);
            return true;
        }
        if (_activeEffectInstances.Value.Find(running => IsOpposite(running.StatusEffect, effect)) is { } opposite)
        {
            opposite.Cancel();
            return false;
        }
        int alterations = _activeEffectInstances.Value
            .Count(static running => running.StatusEffect.StatusEffectGroup == StatusEffectGroup.StatAlteration);
        if (alterations >= _maxStatAdjustmentEffects || oldest.StatusEffect.EffectingStat == Stat.Dot) oldest.Cancel();
        return true;
    }

    private static bool IsOpposite(StatusEffect running, StatusEffect effect) =>
        running.StatusEffectGroup == effect.StatusEffectGroup && running.EffectingStat == effect.EffectingStat
            && running.StatusEffectType != effect.StatusEffectType;

    private StatusEffectInstance Begin(StatusEffectConfig config, StatusEffect effect, object? source)
    {
        var instance = new StatusEffectInstance(effect, OnlyReels(effect) ? MathF.Min(config.Duration, Reels) : config.Duration, source);
        var all = _activeEffectInstances.Value;
        all.Add(instance); // first, for those who ask who has changed the stat
        var modifier = _stats.AddStatModifier(effect.EffectingStat, config.Modifier, config.IsMultiplier, modifyBase: false, effect);
        _activeEffectInstances.Value = all;
        instance.Start(() =>
        {
            _stats.RemoveStatModifier(effect.EffectingStat, modifier);
            all.Remove(instance);
            _activeEffectInstances.Value = all;
        });
        return instance;
    }

    private void Cancel(StatusEffect? statusEffect, object? source)
    {
        foreach (var instance in _activeEffectInstances.Value.FindAll(running => Matches(running, statusEffect, source))) instance.Cancel();
    }
}
