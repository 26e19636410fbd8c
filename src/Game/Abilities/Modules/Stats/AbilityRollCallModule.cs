using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>
/// Calls heroes by name, one after another, and only those whose card is ready. Whoever is called has to play it before the next name, which waits
/// while a foe asks for something else. The modules that its ability has for whom it hits are for those who keep theirs.
/// </summary>
public sealed class AbilityRollCallModule : AbilityModule
{
    /// <summary>Seconds after which he looks again for somebody who can answer, and from an answer to the next name.</summary>
    private const float Pause = 0.2f, Tick = 1.2f;

    [Authored] private int _names = 3;

    /// <summary>Seconds before the first name.</summary>
    [Authored] private float _delay;

    /// <summary>What whoever is called wears. Its duration is the time to answer.</summary>
    [Authored(Required = true)] private StatusEffectConfig _called = null!;

    /// <summary>What whoever has answered gets for it.</summary>
    [Authored(Required = true)] private StatusEffectConfig _present = null!;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private readonly HashSet<Character> _heard = [];

    /// <summary>When he shuts his register, even if there was not always somebody to call.</summary>
    private double _end;
    private double _lastAnswer;

    /// <summary>Whether somebody is called, or may still be.</summary>
    public bool IsOpen => GameTime.Seconds < Math.Max(_end, _lastAnswer);

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        Keep(Caster.ObserveIsDead().Where(static isDead => isDead).Subscribe(_ => Array.ForEach([.. _heard], Dismiss)));
    }

    public override void Activate(BaseStats[] targets)
    {
        _heard.Clear();
        _end = GameTime.Seconds + _delay + _names * _called.Duration;
        Later(_delay, CallNext);
    }

    /// <summary>Nobody has to answer any more.</summary>
    internal void Shut()
    {
        if (!IsOpen) return;
        Cancel();
        (_end, _lastAnswer) = (0, 0);
        Array.ForEach([.. _heard], Dismiss);
    }

    private void CallNext()
    {
        if (_heard.Count == _names) _end = 0; // nobody waits for a register that is done
        if (Caster.IsDead || GameTime.Seconds >= _end || _partyService.LocalPlayerPartyValue is not { } party) return;
        if (GreatBlows.IsAnyWoundUp(_combatService))
        {
            _end += Pause; // nobody loses their name by that
            Later(Pause, CallNext);
            return;
        }
        // The first one is somebody who makes foes dizzy. To call only those would leave nobody for the next great blow.
        if (party.Members.Where(CanAnswer).OrderBy(hero => GreatBlows.Stuns(hero.AbilitySet.Card!) == (_heard.Count > 0))
            .FirstOrDefault() is not { } hero)
        {
            Later(Pause, CallNext);
            return;
        }
        _heard.Add(hero);
        _lastAnswer = GameTime.Seconds + _called.Duration + Pause;
        hero.Stats.StatusEffects?.AddStatusEffect(_called, this);
        bool isPresent = false;
        var cards = hero.AbilitySet.AbilityCastSuccess.TakeWhile(_ => IsOpen).Where(static card => card.Type.IsCard());
        var answer = cards.Take(1).Subscribe(card =>
        {
            isPresent = true;
            Dismiss(hero);
            GreatBlows.BiteBoss(_combatService, card);
            hero.Stats.StatusEffects?.AddStatusEffect(_present, this);
            _lastAnswer = GameTime.Seconds + Tick + Pause;
            Later(Tick, CallNext);
        });
        Keep(answer);
        Later(_called.Duration, () =>
        {
            answer.Dispose();
            if (isPresent) return;
            // Whoever has been made dizzy meanwhile could not answer.
            if (!hero.Stats.IsDead && !hero.Stats.IsIncapacitated && !Caster.IsDead) BaseAbility.OnTriggerBehaviour(hero.Stats);
            CallNext();
        });
    }

    private void Dismiss(Character hero) => hero.Stats.StatusEffects?.RemoveStatusEffect(_called.StatusEffect!, this);

    private bool CanAnswer(Character hero) => !_heard.Contains(hero) && hero.AbilitySet.Card is { } card
        && card.CanCast(target: null) && card.TargetModule.CheckForTarget() != null;
}
