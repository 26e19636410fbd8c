using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// What a great blow asks for, if not to make its maker dizzy. While it is wound up, this tells whether players heal or wait as they were asked:
/// then its maker drops it all the same.
/// </summary>
public sealed class AbilityBlowAnswerModule : AbilityModule
{
    /// <summary>
    /// The share of full health from which on a hero counts as healed by what the player did not press. What heals by itself gives less.
    /// </summary>
    private const float LeastHealing = 0.04f;

    /// <summary>
    /// Seconds before its end at which a blow that nobody has set off is dropped: more than ever pass in one frame, also in the fastest game on the
    /// slowest machine.
    /// </summary>
    private const float Tired = 2.5f * Clock.LongestStep;

    /// <summary>In seconds. No fight lasts longer.</summary>
    private const float RestOfFight = 600;

    [Authored] private BlowAnswer _answer;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    /// <summary>The share of their full health that each hero has got back while it is wound up.</summary>
    private readonly Dictionary<BaseStats, float> _healed = [];

    public BlowAnswer Answer => _answer;

    /// <summary>Whether the latest one was ended by healing, while a tank could have stopped it.</summary>
    internal bool WasHealedByChoice { get; private set; }

    private bool IsWoundUp => BaseAbility.State.Phase == AbilityPhase.Casting;

    /// <summary>Where nobody heals, others answer it.</summary>
    private bool AsksToHeal => GreatBlows.CallOf(BaseAbility) is BlowAnswer.Heal or BlowAnswer.Either;

    /// <summary>Whether a great boss's storm or last stand calls it.</summary>
    private bool IsOfEnd =>
        BaseAbility.ChargeModule is AbilityGreatBlowChargeModule { IsOfStorm: true } or AbilityGreatBlowChargeModule { IsLast: true };

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        if (GreatBlows.IsAfterOne(ability)) ability.TargetModule.FollowsTarget = true; // players look for its ring to find whom to heal
        var cards = _partyService.ObservePlayerPartyMembers.ObserveAny(static hero => hero.AbilitySet.AbilityCastSuccess)
            .Where(card => IsWoundUp && card.Type.IsCard());
        if (_answer == BlowAnswer.Wait)
            Keep(cards.Where(card => !GreatBlows.IsSudden(BaseAbility) && GreatBlows.Provokes(card, _combatService)).Subscribe(SetOff));
        if (!GreatBlows.EndsByHealing(ability)) return;
        Keep(cards.Where(card => card.Type.IsUsualCard() && GreatBlows.IsHealing(card, BaseAbility)).Subscribe(_ => GiveWayToHealing()));
        Keep(_combatService.OnHealthChanged.Where(_ => IsWoundUp && AsksToHeal).Subscribe(CountHealing));
    }

    public override void Activate(BaseStats[] targets)
    {
        _healed.Clear();
        WasHealedByChoice = false;
        if (_answer == BlowAnswer.Wait) After(BaseAbility.CastTime - Tired, End);
    }

    private void GiveWayToHealing()
    {
        GreatBlows.PromiseHealing(BaseAbility);
        GreatBlows.NoteLate(BaseAbility);
        EndHealed();
    }

    /// <summary>
    /// By potions, and by what was pressed before the blow began. At a great boss's end everybody has recharged for each word: what still heals from
    /// the one before answers nothing, or it would end the fight without a press.
    /// </summary>
    private void CountHealing(HealthChangedEvent change)
    {
        if (IsOfEnd && change.Source.Ability?.BegunAt < BaseAbility.BegunAt) return;
        if (change.Source is not { AbilitySet: not null, Delta: > 0 } || !GreatBlows.Threatens(BaseAbility, change.Target)) return;
        float healed = _healed[change.Target] = _healed.GetValueOrDefault(change.Target) + change.Source.Delta / change.Target.GetMaxHealth();
        if (healed >= LeastHealing) EndHealed();
    }

    /// <summary>Whoever has sent a tank before still gets what that brings.</summary>
    private void EndHealed()
    {
        bool isChoice = GreatBlows.CallOf(BaseAbility) == BlowAnswer.Either;
        var party = _partyService.LocalPlayerPartyValue!;
        if (isChoice && GreatBlows.IsAnswered(BaseAbility, party.Members.Where(static hero => hero.Config.Role == CharacterRole.Tank))) return;
        WasHealedByChoice = isChoice;
        if (isChoice) party.MendAll(GreatBlows.Mends);
        CallOff();
    }

    private void End()
    {
        if (!IsWoundUp) return; // it was set off, and its owner's storm may have called it again since
        LetNobodyRepeatIt();
        CallOff();
    }

    /// <summary>To sit still is a temptation once a fight, and dull the second time. What a storm calls comes all the same.</summary>
    private void LetNobodyRepeatIt()
    {
        foreach (var foe in _combatService.ActiveEnemies)
            foreach (var blow in GreatBlows.Of(foe))
                if (GreatBlows.AnswerTo(blow) == BlowAnswer.Wait) (blow.ChargeModule as AbilityGreatBlowChargeModule)?.WaitAtLeast(RestOfFight);
    }

    private void CallOff()
    {
        if (IsWoundUp) BaseAbility.Cancel();
    }

    /// <summary>
    /// It comes with the press, before anything has struck: the card had said so, and players see at once what they have done. Nobody is punished
    /// for what heroes and their friends do by themselves, nor for what was on its way before. The card does nothing to whoever was waiting for
    /// it, or it would gain more than it costs.
    /// </summary>
    private void SetOff(Ability card)
    {
        if (!IsWoundUp) return;
        Caster.Expect(card);
        LetNobodyRepeatIt();
        BaseAbility.InstantCast(BaseAbility.AimedAt);
    }
}
