using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Abilities;

/// <summary>
/// Calls heroes by name, one after another. Whoever is called has to play a card before the next name. The modules that its ability has for whom it
/// hits are for those who keep theirs.
/// </summary>
public sealed class AbilityRollCallModule : AbilityModule
{
    /// <summary>The share of the time to answer in which a card has to be ready: nobody is called who cannot answer.</summary>
    private const float Ready = 0.4f;

    [Authored] private int _names = 3;

    /// <summary>Seconds before the first name.</summary>
    [Authored] private float _delay;

    /// <summary>What whoever is called wears. Its duration is the time to answer.</summary>
    [Authored(Required = true)] private StatusEffectConfig _called = null!;

    /// <summary>What whoever has answered gets for it.</summary>
    [Authored(Required = true)] private StatusEffectConfig _present = null!;

    [Inject] private readonly IPartyService _partyService = null!;

    private readonly HashSet<Character> _heard = [];

    public override void Activate(BaseStats[] targets)
    {
        _heard.Clear();
        for (int i = 0; i < _names; i++) Later(_delay + i * _called.Duration, CallNext);
    }

    private void CallNext()
    {
        if (Caster.IsDead || _partyService.LocalPlayerPartyValue is not { } party) return;
        // The first one is somebody who makes foes dizzy. To call only those would leave nobody for the next great blow.
        if (party.Members.Where(CanAnswer).OrderBy(hero => GreatBlows.Stuns(hero.AbilitySet.Card!) == (_heard.Count > 0)).FirstOrDefault() is not { } hero) return;
        _heard.Add(hero);
        hero.Stats.StatusEffects?.AddStatusEffect(_called, this);
        bool isPresent = false;
        var answer = hero.AbilitySet.AbilityCastSuccess.Where(static card => card.Type.IsCard()).Take(1).Subscribe(_ =>
        {
            isPresent = true;
            hero.Stats.StatusEffects?.RemoveStatusEffect(_called.StatusEffect!, this);
            hero.Stats.StatusEffects?.AddStatusEffect(_present, this);
        });
        Keep(answer);
        Later(_called.Duration, () =>
        {
            answer.Dispose();
            if (!isPresent && !hero.Stats.IsDead && !Caster.IsDead) BaseAbility.OnTriggerBehaviour(hero.Stats);
        });
    }

    private bool CanAnswer(Character hero) => !hero.Stats.IsIncapacitated && !_heard.Contains(hero) && hero.AbilitySet.Card is { } card
        && card.IsAffordable && (card.Phase == AbilityPhase.Idle || card.RemainingCharge < Ready * _called.Duration);
}
