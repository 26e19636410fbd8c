using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>
/// Belongs to the first blow of a row. From then on something whirls around its maker and takes a little health from every hero, gust by gust, until
/// each blow of the row was answered once. When little of its maker is left it comes back and stays. It brings nobody down by itself.
/// </summary>
public sealed class AbilityStormModule : AbilityModule
{
    /// <summary>The share of full health that it leaves everybody.</summary>
    private const float Spares = 0.1f;

    /// <summary>Seconds, also before the first one: by then players have seen what begins.</summary>
    private const float BetweenGusts = 2;

    /// <summary>What whirls around its maker.</summary>
    [Authored(Required = true)] private AbilityVisualEffect _vfx = null!;

    /// <summary>Runs from its maker to the heroes with each gust.</summary>
    [Authored(Required = true)] private AbilityVisualEffect _gust = null!;

    /// <summary>Seen on each hero whom it hurts.</summary>
    [Authored] private AbilityVisualEffectConfig? _hitEffect;

    /// <summary>Sticks to each hero for as long as it rages, and tells its name.</summary>
    [Authored(Required = true)] private StatusEffect _mark = null!;

    /// <summary>The share of full health that it takes each second.</summary>
    [Authored(Min = 0, Max = 1)] private float _healthEachSecond = 0.035f;

    /// <summary>The share of its maker's health from which on nothing ends it.</summary>
    [Authored(Min = 0, Max = 1)] private float _staysBelowHealth = 0.2f;

    [Inject] private readonly IPartyService _partyService = null!;

    private readonly CurrentValue<Storm?> _storm = new(null);
    private readonly CompositeDisposable _rage = [];
    private AbilityVisualEffect? _whirl;

    public Storm? Storm => _storm.Value;
    public Observable<Storm?> ObserveStorm => _storm;

    private bool IsLast => Caster.HealthShare <= _staysBelowHealth;

    private BaseStats[] Heroes => Array.ConvertAll(_partyService.LocalPlayerPartyValue?.Members ?? [], static hero => hero.Stats);

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        Keep(_rage);
        Keep(Caster.ObserveHealth.Where(_ => Storm is { IsLast: false } && IsLast).Take(1).Subscribe(_ => Rise()));
        Keep(Caster.ObserveIsDead().Where(static dead => dead).Subscribe(_ => Settle()));
    }

    public override void Activate(BaseStats[] targets)
    {
        if (Storm is null or { IsOver: true }) Rise();
    }

    private void Rise()
    {
        Settle();
        if (Caster.IsDead) return;
        _whirl = Show(_vfx);
        _whirl.Object.SetParent(Caster.Object);
        var row = GreatBlows.RowOf(Caster).ToArray();
        _storm.Value = new Storm(_mark, row, [], IsLast);
        foreach (var blow in row)
            _rage.Add(GreatBlows.ObserveEnd(blow, AbilityPhase.Cooldown).Where(static blow => blow.WasCalledOff).Subscribe(Abate));
        Mark();
        _rage.Add(Observable.Interval(TimeSpan.FromSeconds(BetweenGusts)).Subscribe(_ => Hurt()));
    }

    private void Abate(Ability answered)
    {
        if (Storm is not { IsLast: false } storm || storm.Answered.Contains(answered)) return;
        _storm.Value = storm = storm with { Answered = [.. storm.Answered, answered] };
        if (storm.IsOver) Settle();
    }

    private void Settle()
    {
        _rage.Clear();
        foreach (var hero in Heroes) hero.StatusEffects?.RemoveStatusEffect(_mark, this);
        if (_whirl is { IsDestroyed: false }) _whirl.Object.Destroy();
        _whirl = null;
    }

    /// <summary>Whoever has got rid of it or was revived is marked again.</summary>
    private void Mark()
    {
        foreach (var hero in Heroes)
            if (hero.StatusEffects?.HasStatusEffect(_mark) == false)
                hero.StatusEffects.AddStatusEffect(new StatusEffectConfig(_mark, modifier: 0, isMultiplier: false, duration: -1), this);
    }

    private void Hurt()
    {
        if (Array.TrueForAll(Heroes, static hero => hero.IsDead)) return;
        Show(_gust);
        Mark();
        foreach (var hero in Heroes)
        {
            float harm = MathF.Min(_healthEachSecond * BetweenGusts, hero.HealthShare - Spares) * hero.GetMaxHealth();
            if (harm <= 0) continue;
            hero.ModifyHealth(new HealthChangedSource { AbilitySet = AbilitySource, StatusEffect = _mark, Delta = -harm, IgnoreEvasion = true, IgnoreDefence = true, PlayHitVFX = false });
            _hitEffect.Show(AbilitySource.Transform, hero, VisualOrientationType.AbilityDirection);
        }
    }

    private AbilityVisualEffect Show(AbilityVisualEffect effect)
    {
        var shown = effect.Copy(Caster.Transform.Position, Caster.Transform.Rotation);
        shown.CreateVFX(BaseAbility, AbilitySource, Caster);
        shown.SetupVFX();
        return shown;
    }
}
