/*
 * Adds or removes status effects on the configured hero when the party list arrives, then
 * completes even if that hero is not in it.
 */
using Engine.Content;
using R3;
using Talvik.Roster;
using Talvik.StatusEffects;

namespace Talvik.Screens.Guidance;

/// <summary>Gives a hero a status effect, or takes away all that lessons gave them.</summary>
public sealed class ApplyStatusEffectTutorialStepObjective : AbstractDungeonTutorialStepObjective
{
    [Authored] private StatusEffectConfig? _statusEffect;
    [Authored(Required = true)] private CharacterConfig _character = null!;
    [Authored] private bool _removeStatusEffect;

    public override void Initialize()
    {
        // Has to come first, as PartyService is null until the base has resolved it.
        base.Initialize();
        Keep(PartyService.ObservePlayerPartyMembers.Subscribe(members =>
        {
            foreach (var member in members.Where(member => member.Config == _character))
            {
                // Removal goes by Ftue, the same source that the other branch adds with, and
                // ignores _statusEffect.
                if (_removeStatusEffect) member.Stats.StatusEffects?.RemoveAllStatusEffects(Ftue);
                else member.Stats.StatusEffects?.AddStatusEffect(_statusEffect, Ftue);
            }
            Complete();
        }));
    }
}
