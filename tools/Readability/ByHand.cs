using Fights;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;

namespace Readability;

/// <summary>
/// Presses cards as players do: what answers a great blow, to which heroes run from all sides, and otherwise now and then any that is ready.
/// </summary>
/// <param name="patience">The share of its clock for which a great blow is left alone: a late answer pays double.</param>
internal sealed class ByHand(FightGame game, int seed, float patience = 0)
{
    /// <summary>Seconds from the first sign of a great blow to the press.</summary>
    private const float Reaction = 0.7f;

    /// <summary>How often something else is pressed, at each look.</summary>
    private const float Eagerness = 0.15f;

    private readonly Random _random = new(seed);
    private readonly CombatService _combat = game.Service<CombatService>();
    private readonly PlayerController _keys = game.Loop.Scenes.FindAll<PlayerController>()[0];

    public void Press()
    {
        var heroes = game.Service<IPartyService>().LocalPlayerPartyValue!.Members;
        if (GreatBlows.FindNext(_combat) is not { } blow)
        {
            if (_random.NextSingle() < Eagerness) Trigger(heroes, static _ => true);
            return;
        }
        float seen = blow.CastTime - blow.RemainingCharge;
        if (seen > MathF.Max(Reaction, patience * blow.CastTime) && !GreatBlows.IsAnswered(blow, heroes))
            Trigger(heroes, card => GreatBlows.AnswerTo(blow) != BlowAnswer.Wait && GreatBlows.FindUse(card, blow) != null);
    }

    public void CallSummon() => _keys.TriggerSummon();

    private void Trigger(Character[] heroes, Predicate<Ability> fits)
    {
        int[] ready = [.. Enumerable.Range(0, heroes.Length).Where(i => !heroes[i].Stats.IsDead && heroes[i].AbilitySet.Card is { } card
            && heroes[i].AbilitySet.CanCast(card) == AbilityAvailabilityState.Ready && fits(card))];
        if (ready.Length > 0) _keys.TriggerAbility(ready[_random.Next(ready.Length)]);
    }
}
