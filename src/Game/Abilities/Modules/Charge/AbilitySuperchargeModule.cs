using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>A meter that the owner fills by dealing damage, taking damage or healing.</summary>
public sealed class AbilitySuperchargeModule : AbilityChargeModule
{
    /// <summary>
    /// The most that one press or one great blow fills, as a share of the meter, however many it hits and however hard: whoever has just used
    /// theirs is not to have the next one a moment later.
    /// </summary>
    private const float MostAtOnce = 0.2f;

    /// <summary>
    /// By how much slower it fills for each friend who has a full one: one or two are there when they are needed, and whoever hoards more only waits.
    /// </summary>
    private const float Crowded = 1.5f;

    /// <summary>What fills the supercharge.</summary>
    [Authored] private SuperchargeTriggerType _triggerType;

    /// <summary>
    /// The points needed for a full charge are this factor times the owner's attack, or defence where damage taken fills it.
    /// </summary>
    [Authored] private float _targetValueStatMultiplier = 50;

    /// <summary>Effect shown when the supercharge becomes full.</summary>
    [Authored] private AbilityVisualEffectOneShot? _chargedEffect;

    [Inject] private readonly CombatService _combatService = null!;

    private readonly CurrentValue<float> _currentValue = new(0), _targetValue = new(0);

    /// <summary>The latest cast that has filled something, and how much.</summary>
    private (Ability? Ability, double BegunAt, float Points) _cast;

    public override bool IsDone => _currentValue.Value >= _targetValue.Value;
    public override float Progress => Share(_currentValue.Value, _targetValue.Value);
    public override float RemainingCharge => _targetValue.Value - _currentValue.Value;

    /// <summary>How full the meter is, from 0 to 1.</summary>
    public Observable<float> ObserveProgress => _currentValue.CombineLatest(_targetValue, Share);

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        Keep(Source().Subscribe(Fill));
        var stat = _triggerType == SuperchargeTriggerType.DamageTaken ? Stat.Defense : Stat.Attack;
        Keep(Caster.ObservableStatBaseValue(stat).Subscribe(value => _targetValue.Value = _targetValueStatMultiplier * value));
        Keep(ObserveProgress.Select(static progress => progress >= 1).DistinctUntilChanged().Where(static full => full)
            .Subscribe(_ => ShowCharged()));
        Keep(ability.ObservePhase().Where(static phase => phase == AbilityPhase.InProgress)
            .Subscribe(_ => GreatBlows.AnswerAll(ability, _combatService)));
    }

    public override void StartCharging() => _currentValue.Value = 0;

    public override void FullyCharge() => FillTo(1);

    /// <summary>Has at least this share of the meter full.</summary>
    internal void FillTo(float share) => _currentValue.Value = MathF.Max(_currentValue.Value, share * _targetValue.Value);

    private Observable<HealthChangedEvent> Source() => _triggerType switch
    {
        SuperchargeTriggerType.DamageDone => AbilitySource.Hit(),
        SuperchargeTriggerType.DamageTaken => Caster.OnHealthChanged,
        SuperchargeTriggerType.HealingDone => AbilitySource.Heal(),
        _ => throw new ArgumentOutOfRangeException(nameof(_triggerType), _triggerType, null),
    };

    /// <summary>A great trick never fills the next one: players are to wait for that, and to miss it.</summary>
    private void Fill(HealthChangedEvent change)
    {
        if (change.Source.Ability == BaseAbility) return;
        float points = _triggerType switch
        {
            SuperchargeTriggerType.HealingDone => change.Delta,
            // Foes who tire or are nearly beaten lose far more than the hit itself would take. That is none of its maker's work.
            SuperchargeTriggerType.DamageDone when change.Source.ComesByItself => MathF.Min(-change.Delta, -change.Source.Delta),
            _ => -change.Delta,
        };
        if (points <= 0) return;
        if (change.Source.Ability is { Type: not AbilityType.BasicAttack } ability) points = Limit(points, ability);
        _currentValue.Value = Math.Clamp(_currentValue.Value + points / MathF.Max(1, Crowded * CountFullOfFriends()), 0, _targetValue.Value);
    }

    /// <summary>The living friends who have a full one.</summary>
    private int CountFullOfFriends()
    {
        int full = 0;
        foreach (var friend in AbilitySource.Character?.OwningParty?.Members ?? [])
            if (friend.AbilitySet != AbilitySource && !friend.Stats.IsDead && friend.AbilitySet.Supercharge?.ChargeModule.IsDone == true) full++;
        return full;
    }

    private float Limit(float points, Ability ability)
    {
        if (_cast.Ability != ability || _cast.BegunAt != ability.BegunAt) _cast = (ability, ability.BegunAt, 0);
        points = Math.Clamp(MostAtOnce * _targetValue.Value - _cast.Points, 0, points);
        _cast.Points += points;
        return points;
    }

    private void ShowCharged()
    {
        if (_chargedEffect != null && !AbilitySource.IsDestroyed)
            _chargedEffect.Copy(AbilitySource.Transform.Position, Quaternion.Identity).SetupVFX();
    }

    /// <summary>A meter whose target is 0 counts as full.</summary>
    private static float Share(float current, float target) => target > 0 ? current / target : 1;
}

public enum SuperchargeTriggerType
{
    DamageDone = 0,
    DamageTaken = 1,
    HealingDone = 2,
}
