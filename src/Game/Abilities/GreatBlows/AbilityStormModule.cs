using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>
/// Begins a great boss's storm. From then on something whirls around its maker, takes health from every hero, gust by gust, and lets
/// nothing hurt its maker but right answers to its blows. It brings nobody down by itself. It is calm from just before a right answer until
/// a moment after it, and the next blow follows at once. One that lands makes it grow, and comes again: players are asked for the same
/// thing until they do it, and never have to wait for their chance. Its maker puts all it has left into it: each answer costs that a part
/// of its health, and whoever has given all of them finds it as good as beaten.
/// </summary>
public sealed class AbilityStormModule : AbilityModule
{
    /// <summary>The share of full health that it leaves everybody.</summary>
    private const float Spares = 0.1f;

    /// <summary>The share of full health at which players are afraid enough for somebody.</summary>
    private const float Frightening = 0.25f;

    /// <summary>Seconds. The first one comes before anything is asked: players are to see that it is the storm that hurts.</summary>
    private const float FirstGust = 0.3f, BetweenGusts = 2;

    /// <summary>Seconds before the first blow. The storm's name has just stood in the picture, with what its blows ask for.</summary>
    private const float Lull = 0.6f;

    /// <summary>Seconds from a blow to the next one if it was answered, and to the same one if it has landed.</summary>
    private const float AfterAnswer = 1, AfterMiss = 2.2f;

    /// <summary>Seconds without a gust after an answer, and before players are praised for sitting still.</summary>
    private const float Calm = 2, CalmBefore = 1.5f;

    /// <summary>By how much gusts take more for each blow that has landed, and where all foes are grim.</summary>
    private const float Grows = 0.1f, GrowsGrim = 1.8f;

    /// <summary>The share of its full health that its maker has left when all blows were answered: a card brings it to its knees.</summary>
    private const float Spent = 0.1f;

    /// <summary>What whirls around its maker.</summary>
    [Authored(Required = true)] private AbilityVisualEffect _vfx = null!;

    /// <summary>Runs from its maker to the heroes with each gust.</summary>
    [Authored(Required = true)] private AbilityVisualEffect _gust = null!;

    /// <summary>Sticks to each hero for as long as it rages, and tells its name.</summary>
    [Authored(Required = true)] private StatusEffect _mark = null!;

    /// <summary>The share of full health that it takes each second.</summary>
    [Authored(Min = 0, Max = 1)] private float _healthEachSecond = 0.035f;

    /// <summary>
    /// The same of what a hero has left above a quarter, on top: it frightens those who came strong and unhurt, and spares the others.
    /// </summary>
    [Authored(Min = 0, Max = 1)] private float _healthLeftEachSecond;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private readonly CurrentValue<Storm?> _storm = new(null);
    private readonly CompositeDisposable _rage = [];
    private AbilityVisualEffect? _whirl;
    private double _calmUntil;
    private int _landed;

    /// <summary>The share of its maker's health that each answer takes.</summary>
    private float _worth;

    public Storm? Storm => _storm.Value;
    public Observable<Storm?> ObserveStorm => _storm;

    /// <summary>The share of its maker's health that nothing but an answer takes.</summary>
    internal float Holds => Storm switch
    {
        null => ChargeOf(BaseAbility).Holds,
        { IsOver: true } => 0,
        _ => Caster.HealthShare,
    };

    /// <summary>
    /// Whether players have pressed a card that stops its blow, or have nearly sat still for long enough. Hurt now, they would take it for
    /// a mistake.
    /// </summary>
    private bool IsNearlyAnswered => Storm!.Next is { Phase: AbilityPhase.Casting } blow
        && (GreatBlows.AnswerTo(blow) == BlowAnswer.Wait ? blow.RemainingCharge < CalmBefore : GreatBlows.IsAnswered(blow, Squad));

    private Character[] Squad => _partyService.LocalPlayerPartyValue?.Members ?? [];
    private BaseStats[] Heroes => Array.ConvertAll(Squad, static hero => hero.Stats);

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        Keep(_rage);
        Keep(Caster.ObserveIsDead().Where(static dead => dead).Subscribe(_ => Settle()));
    }

    public override void Activate(BaseStats[] targets)
    {
        _whirl = Show(_vfx);
        _whirl.Object.SetParent(Caster.Object);
        _storm.Value = Foretell();
        _worth = MathF.Max(0, Caster.HealthShare - Spent) / _storm.Value.Blows.Length;
        foreach (var blow in _storm.Value.Blows)
        {
            _rage.Add(GreatBlows.ObserveEnd(blow, AbilityPhase.Cooldown).Merge(GreatBlows.ObserveEnd(blow, AbilityPhase.InProgress))
                .Subscribe(GoOn));
            _rage.Add(blow.ObservePhase().Where(static phase => phase == AbilityPhase.Casting)
                .Subscribe(_ => GreatBlows.ReadyHelp(blow, _partyService.LocalPlayerPartyValue)));
            _rage.Add(blow.ObservePhase().Subscribe(phase => _whirl.Object.Get<StormWeather>()?.IsThin = phase == AbilityPhase.Casting));
        }
        Mark();
        // A squad that is revived meets it as it began.
        _rage.Add(_partyService.ObservePlayerCharactersDead.Where(static dead => dead).Subscribe(_ => _landed = 0));
        _rage.Add(Observable.Timer(TimeSpan.FromSeconds(FirstGust), TimeSpan.FromSeconds(BetweenGusts)).Subscribe(_ => Hurt()));
        ChargeOf(_storm.Value.Blows[0]).Call(Lull);
    }

    /// <summary>As it will begin.</summary>
    internal Storm Foretell() => new(_mark, [.. Storm.BlowsOf(Caster)], Answers: 0);

    private void GoOn(Ability last)
    {
        var storm = Storm!;
        if (last.WasCalledOff)
        {
            Weaken();
            _storm.Value = storm = storm with { Answers = storm.Answers + 1 };
            _calmUntil = GameTime.Seconds + Calm;
        }
        else _landed++;
        if (storm.IsOver) Settle();
        else ChargeOf(storm.Next).Call(last.WasCalledOff ? AfterAnswer : AfterMiss);
    }

    private void Weaken()
    {
        float harm = _worth * Caster.GetMaxHealth();
        if (harm > 0) Caster.ModifyHealth(new HealthChangedSource(entity: null, -harm) { IgnoreEvasion = true, IgnoreDefence = true });
    }

    private static AbilityGreatBlowChargeModule ChargeOf(Ability blow) => (AbilityGreatBlowChargeModule)blow.ChargeModule;

    private void Settle()
    {
        if (_whirl == null) return;
        _rage.Clear();
        foreach (var hero in Heroes) hero.StatusEffects?.RemoveStatusEffect(_mark, this);
        if (!_whirl.IsDestroyed) _whirl.Object.Destroy();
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
        if (GameTime.Seconds < _calmUntil || IsNearlyAnswered || Array.TrueForAll(Heroes, static hero => hero.IsDead)) return;
        Show(_gust);
        Mark();
        float strength = BetweenGusts * (1 + Grows * _landed + GrowsGrim * _combatService.Grimness);
        foreach (var hero in Heroes)
        {
            float share = strength * (_healthEachSecond + _healthLeftEachSecond * MathF.Max(0, hero.HealthShare - Frightening));
            float harm = MathF.Min(share, hero.HealthShare - Spares) * hero.GetMaxHealth();
            if (harm <= 0) continue;
            hero.ModifyHealth(new HealthChangedSource
            {
                AbilitySet = AbilitySource,
                StatusEffect = _mark,
                Delta = -harm,
                IgnoreEvasion = true,
                IgnoreDefence = true,
                PlayHitVFX = false,
            });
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
