using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using Engine.Values;
using R3;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Run;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Begins a great boss's storm. From then on something whirls around its maker, and nothing hurts that but right answers to its blows. They
/// follow each other without a pause, and all the harm of it lies in them: a right answer holds one back, and one that lands comes again, until
/// players do what it asks for. Each that lands takes whoever is hurt worst. Its maker puts all it has left into it, and nobody helps it any
/// more: each answer costs that a part of its health, and the last one brings it to its knees.
/// </summary>
public sealed class AbilityStormModule : AbilityModule
{
    /// <summary>Seconds before the first blow, in which players find their cards again: the storm's name has just stood in the picture.</summary>
    private const float Lull = 1;

    /// <summary>Seconds from a blow to the next one if it was answered, and to the same one if it has landed.</summary>
    private const float AfterAnswer = 1, AfterMiss = 1.6f;

    /// <summary>What whirls around its maker.</summary>
    [Authored(Required = true)] private AbilityVisualEffect _vfx = null!;

    /// <summary>Of its name.</summary>
    [Authored] private Colour _colour = Colour.White;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly DungeonService _dungeonService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private readonly CurrentValue<Storm?> _storm = new(null);
    private readonly CompositeDisposable _rage = [];
    private AbilityVisualEffect? _whirl;

    /// <summary>
    /// Whether there is mana for the next answer. Each right one brings that, or it would lead into a dead end. Whoever was wrong needs what they
    /// have kept of it. Auto-play keeps nothing, and is always given some.
    /// </summary>
    private bool _isPaidFor = true;

    /// <summary>The share of its health with which its maker begins it, and what each answer takes of that.</summary>
    private float _atFirst, _worth;

    public Storm? Storm => _storm.Value;
    public Observable<Storm?> ObserveStorm => _storm;

    /// <summary>The share of its maker's health that nothing but an answer takes.</summary>
    internal float Holds => Storm switch
    {
        null => ChargeOf(BaseAbility).Holds,
        { IsOver: true } => 0,
        _ => Caster.HealthShare,
    };

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        Keep(_rage);
        Keep(Caster.ObserveIsDead().Where(static dead => dead).Subscribe(_ => Settle()));
        Keep(_dungeonService.ObserveRevived.Subscribe(_ => BeginAnew()));
    }

    public override void Activate(BaseStats[] targets)
    {
        _combatService.HaveHelpersGiveUp(Caster);
        _whirl = _vfx.Copy(Caster.Transform.Position, Caster.Transform.Rotation);
        _whirl.CreateVFX(BaseAbility, AbilitySource, Caster);
        _whirl.SetupVFX();
        _whirl.Object.SetParent(Caster.Object);
        _storm.Value = new Storm(BaseAbility.Name, _colour, [.. Storm.BlowsOf(Caster)], Answers: 0);
        _atFirst = Caster.HealthShare;
        _worth = MathF.Max(0, _atFirst - LastStand.Clings) / _storm.Value.Blows.Length;
        foreach (var blow in _storm.Value.Blows)
        {
            _rage.Add(GreatBlows.ObserveEnd(blow, AbilityPhase.Cooldown).Merge(GreatBlows.ObserveEnd(blow, AbilityPhase.InProgress))
                .Subscribe(GoOn));
            _rage.Add(blow.ObservePhase().Where(static phase => phase == AbilityPhase.Casting)
                .Subscribe(_ => GreatBlows.ReadyHelp(blow, _partyService.LocalPlayerPartyValue, _isPaidFor)));
            _rage.Add(blow.ObservePhase().Subscribe(phase => _whirl.Object.Get<StormWeather>()?.IsThin = phase == AbilityPhase.Casting));
        }
        ChargeOf(_storm.Value.Blows[0]).Call(Lull);
    }

    private void GoOn(Ability last)
    {
        var storm = Storm!;
        _isPaidFor = last.WasCalledOff;
        if (last.WasCalledOff && last == storm.Next)
        {
            if (_worth > 0) GreatBlows.Bites(Caster, _worth, GreatBlows.FindAnswer(last, _partyService.LocalPlayerPartyValue));
            _storm.Value = storm = storm with { Answers = storm.Answers + 1 };
        }
        if (storm.IsOver)
        {
            Caster.SetHealth(MathF.Min(Caster.Health, LastStand.Clings * Caster.GetMaxHealth())); // whatever has mended it meanwhile
            Settle();
        }
        else ChargeOf(storm.Next).Call(last.WasCalledOff ? AfterAnswer : AfterMiss);
    }

    /// <summary>Whoever is revived has bought a second chance, and not what was answered before.</summary>
    private void BeginAnew()
    {
        if (Storm is not { IsOver: false } storm) return;
        _storm.Value = storm with { Answers = 0 };
        Caster.SetHealth(MathF.Max(Caster.Health, _atFirst * Caster.GetMaxHealth()));
        var old = GreatBlows.FindSoonest(Caster);
        if (old == storm.Blows[0]) return; // it comes first as it is
        old?.Cancel();
        ChargeOf(storm.Blows[0]).Call(Lull);
    }

    private static AbilityGreatBlowChargeModule ChargeOf(Ability blow) => (AbilityGreatBlowChargeModule)blow.ChargeModule;

    private void Settle()
    {
        if (_whirl == null) return;
        _rage.Clear();
        if (!_whirl.IsDestroyed) _whirl.Object.Destroy();
        _whirl = null;
    }
}
