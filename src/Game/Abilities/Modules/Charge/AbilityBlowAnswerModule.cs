using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>While a great blow is wound up, this tells whether players do what it asks for: then its maker drops it, as if made dizzy.</summary>
public sealed class AbilityBlowAnswerModule : AbilityModule
{
    /// <summary>The share of full health from which on a hero counts as healed by what the player did not press. What heals by itself gives less.</summary>
    private const float LeastHealing = 0.04f;

    /// <summary>Seconds in which players may still press what they had meant to before it stood there.</summary>
    private const float Patience = 0.8f;

    /// <summary>Seconds before its end at which a blow that nobody has set off is dropped.</summary>
    private const float Tired = 0.1f;

    /// <summary>Seconds from the strike that sets it off until it comes.</summary>
    private const float Startled = 0.15f;

    [Authored] private BlowAnswer _answer;

    [Inject] private readonly CombatService _combatService = null!;

    private float _healed;

    public BlowAnswer Answer => _answer;

    private bool IsWoundUp => BaseAbility.State.Phase == AbilityPhase.Casting;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        Keep(_combatService.OnHealthChanged.Where(_ => IsWoundUp).Subscribe(Judge));
    }

    public override void Activate(BaseStats[] targets)
    {
        _healed = 0;
        if (_answer == BlowAnswer.Wait) After(BaseAbility.CastTime - Tired, CallOff);
    }

    private void Judge(HealthChangedEvent change)
    {
        switch (_answer)
        {
            case BlowAnswer.Heal when change.Source is { AbilitySet: { } healer, Delta: > 0 } && GreatBlows.Threatens(BaseAbility, change.Target):
                _healed += change.Source.Delta / change.Target.GetMaxHealth();
                if (_healed >= LeastHealing || GreatBlows.IsHealedFor(BaseAbility, healer)) CallOff();
                break;
            case BlowAnswer.Strike when IsStruck(change):
                CallOff();
                break;
            case BlowAnswer.Wait when IsStruck(change) && WasPressed(change.Source):
                Later(Startled, SetOff);
                break;
        }
    }

    private bool IsStruck(HealthChangedEvent change) => change.Target == Caster
        && change.Source.AbilityType is AbilityType.PhysicalAbility or AbilityType.MagicalAbility or AbilityType.SuperchargeAbility;

    /// <summary>Nobody is punished for what heroes and their friends do by themselves, nor for what was on its way before.</summary>
    private bool WasPressed(HealthChangedSource strike) =>
        strike.Entity?.ComponentCache.GetCachedComponent<AbilitySet>() is { Character: not null } hero
        && hero.Has(ability => ability.Type == strike.AbilityType && ability.BegunAt - BaseAbility.BegunAt > Patience);

    private void CallOff()
    {
        if (IsWoundUp) BaseAbility.Cancel();
    }

    private void SetOff()
    {
        if (IsWoundUp) BaseAbility.InstantCast(BaseAbility.AimedAt);
    }
}
