using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Belongs to the first blow of a row. From then on something whirls around its maker and takes a little health from every hero each second, until
/// all blows of the row were answered. When little of its maker is left it comes back and stays. It brings nobody down by itself.
/// </summary>
public sealed class AbilityStormModule : AbilityModule
{
    /// <summary>The share of full health that it leaves everybody.</summary>
    private const float Spares = 0.1f;

    /// <summary>What whirls around its maker.</summary>
    [Authored(Required = true)] private AbilityVisualEffect _vfx = null!;

    /// <summary>Seen on each hero whom it hurts.</summary>
    [Authored] private AbilityVisualEffectConfig? _hitEffect;

    /// <summary>The share of full health that it takes each second.</summary>
    [Authored(Min = 0, Max = 1)] private float _healthEachSecond = 0.035f;

    /// <summary>The share of its maker's health from which on nothing ends it.</summary>
    [Authored(Min = 0, Max = 1)] private float _staysBelowHealth = 0.2f;

    [Inject] private readonly IPartyService _partyService = null!;

    private readonly CompositeDisposable _rage = [];
    private AbilityVisualEffect? _whirl;
    private bool _hasBegun;

    private bool IsLast => Caster.HealthShare <= _staysBelowHealth;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        Keep(_rage);
        Keep(Caster.ObserveHealth.Where(_ => _hasBegun && IsLast).Take(1).Subscribe(_ => Rise()));
        Keep(Caster.ObserveIsDead().Where(static dead => dead).Subscribe(_ => Settle()));
    }

    public override void Activate(BaseStats[] targets)
    {
        _hasBegun = true;
        Rise();
        _rage.Add(GreatBlows.ObserveRowAnswered(Caster).Where(_ => !IsLast).Subscribe(_ => Settle()));
    }

    private void Rise()
    {
        Settle();
        if (Caster.IsDead) return;
        _whirl = _vfx.Copy(Caster.Transform.Position, Caster.Transform.Rotation);
        _whirl.Object.SetParent(Caster.Object);
        _whirl.CreateVFX(BaseAbility, AbilitySource, Caster);
        _whirl.SetupVFX();
        _rage.Add(Observable.Timer(TimeSpan.FromSeconds(1), TimeSpan.FromSeconds(1)).Subscribe(_ => Hurt()));
    }

    private void Settle()
    {
        _rage.Clear();
        if (_whirl is { IsDestroyed: false }) _whirl.Object.Destroy();
        _whirl = null;
    }

    private void Hurt()
    {
        foreach (var hero in _partyService.LocalPlayerPartyValue?.Members ?? [])
        {
            float harm = MathF.Min(_healthEachSecond, hero.Stats.HealthShare - Spares) * hero.Stats.GetMaxHealth();
            if (harm <= 0) continue;
            hero.Stats.ModifyHealth(new HealthChangedSource { AbilitySet = AbilitySource, Delta = -harm, IgnoreEvasion = true, IgnoreDefence = true, PlayHitVFX = false });
            _hitEffect.Show(AbilitySource.Transform, hero.Stats, VisualOrientationType.AbilityDirection);
        }
    }
}
