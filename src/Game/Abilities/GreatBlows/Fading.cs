using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Common.Objects;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Fights last about as long for every squad: after a while foes lose health by themselves, the longer the more.</summary>
public sealed class Fading : Behaviour
{
    /// <summary>Seconds of fighting after which it begins.</summary>
    private const float Stamina = 20;

    /// <summary>
    /// The share of full health by which each second from then on costs more than the one before: of those who lead a fight, and of others, who
    /// come in numbers.
    /// </summary>
    private const float Leads = 0.0015f, Follows = 0.003f;

    [Inject] private readonly CombatService _combatService = null!;

    private BaseStats _owner = null!;
    private float _fought;

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnStarted() => Keep(Observable.Interval(TimeSpan.FromSeconds(1)).Where(_ => _fought > Stamina).Subscribe(_ => Fade()));

    protected override void OnFrame()
    {
        if (!_owner.IsDead && Array.IndexOf(_combatService.ActiveEnemies, _owner) >= 0) _fought += GameTime.Delta;
    }

    /// <summary>Nobody falls to that.</summary>
    private void Fade()
    {
        if (_owner.IsDead || _owner.IsThing || _owner.IsHeld || _owner.Shield > 0 || _owner.HealthShare < Tiredness.AsGoodAsBeaten) return;
        float harm = (EnemyConfig.Of(_owner) is { LeadsFight: true } ? Leads : Follows) * (_fought - Stamina) * _owner.GetMaxHealth();
        _owner.ModifyHealth(
            new HealthChangedSource(entity: null, -harm) { IgnoreEvasion = true, IgnoreDefence = true, DrawText = false, PlayHitVFX = false });
    }
}
