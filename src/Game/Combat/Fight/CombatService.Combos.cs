using Engine.Injection;
using Engine.Streams;
using R3;
using Talvik.Abilities;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Fight;

// Combos: what sticks to a fighter goes off when a hit of the right clique lands, or when a card makes them dizzy.
public sealed partial class CombatService
{
    /// <summary>Seconds for which a card may still recharge that is to burst what another one leaves now.</summary>
    private const float Foresight = 3;

    [Inject(Optional = true)] private readonly StatusEffectComboDatabase? _statusEffectComboDatabase = null;

    private readonly Event<Ability> _onBurst = new();

    private readonly Event<(BaseStats Target, Ability By)> _onMadeDizzy = new();
    private readonly Event<(Ability By, float Strength)> _onShielded = new();

    /// <summary>Tells of each shield that an ability puts up.</summary>
    public Observable<(Ability By, float Strength)> OnShielded => _onShielded;

    /// <summary>Tells of everybody whom an ability makes dizzy, before anything bursts on them.</summary>
    public Observable<(BaseStats Target, Ability By)> OnMadeDizzy => _onMadeDizzy;

    /// <summary>Tells for everybody on whom something bursts that way which ability did it. Players plan that, unlike what a clique's blow sets off.</summary>
    public Observable<Ability> OnBurst => _onBurst;

    /// <summary>Set by lessons that switch status effect combos off.</summary>
    public bool ComboDisabled { get; private set; }

    public void SetComboDisabled(bool disabled) => ComboDisabled = disabled;

    /// <summary>Strikes the target of a hit once more, and all its allies, with the stats of whoever landed the hit.</summary>
    public void TriggerStatusEffectCombo(HealthChangedEvent change, StatusEffectCombo combo) =>
        TriggerCombo(change.Target, change.Source.Entity, combo, change.Source.Ability);

    public void Shielded(Ability by, float strength) => _onShielded.Publish((by, strength));

    /// <summary>
    /// A card has made somebody dizzy. What sticks to them bursts, and so does all that sticks to their friends, wherever they stand: nobody has to
    /// guess whom it will reach.
    /// </summary>
    public void MadeDizzy(BaseStats target, Ability by)
    {
        _onMadeDizzy.Publish((target, by));
        if (ComboDisabled || !by.BaseModule.CanTriggerCombo) return;
        Burst(target, by);
        foreach (var friend in GetAllies(target))
            if (!friend.IsThing) Burst(friend, by);
    }

    /// <summary>
    /// The combo that this card would prepare now for another hero's. None for that of a healer, whom somebody may need. It is asked often.
    /// </summary>
    public StatusEffectCombo? FindPrepared(Ability card)
    {
        if (ComboDisabled || card.AbilitySource.Character is not { Config.Role: not CharacterRole.Healer, OwningParty: { } party } hero
            || _statusEffectComboDatabase?.FindPrepared(card) is not { } combo) return null;
        foreach (var other in party.Members)
            if (other != hero && other.AbilitySet.Card is { } next && IsPreparedFor(next, card, combo, party.Mana)) return combo;
        return null;
    }

    /// <summary>
    /// What this card is good for now, if that is less than it says: all foes that are left shake off what it leaves on them, or there is only one.
    /// </summary>
    public string? FindLesserDeed(Ability? card)
    {
        if (card == null) return null;
        var combo = card.LesserDeed != "" ? _statusEffectComboDatabase?.FindPrepared(card) : null;
        int left = 0;
        bool isTaken = combo == null;
        foreach (var foe in ActiveEnemies)
        {
            if (foe.IsDead) continue;
            left++;
            isTaken |= combo != null && Takes(foe, combo);
        }
        return !isTaken ? card.LesserDeed : left == 1 && card.DeedToOne != "" ? card.DeedToOne : null;
    }

    private static bool Takes(BaseStats foe, StatusEffectCombo combo) => foe.StatusEffects?.ShakesOff(combo.RequiredStatusEffect!) == false;

    /// <summary>Whether that one is ready soon, has nothing to burst yet, and reaches whom this one covers, with mana for both.</summary>
    private bool IsPreparedFor(Ability next, Ability card, StatusEffectCombo combo, float mana)
    {
        if (next is not { AbilitySource.Stats.IsDead: false, BaseModule.CanTriggerCombo: true, RemainingChargeValue: < Foresight }
            || !GreatBlows.Stuns(next) || mana < card.ManaCost + next.ManaCost || FindCombos(next).Count > 0) return false;
        foreach (var foe in card.FindTargets())
            if (!foe.IsHeld && Takes(foe, combo) && GreatBlows.MakesDizzy(next, foe)) return true;
        return false;
    }

    /// <summary>The combo that this ability would set off if it were cast now, and on how many at once. It uses no memory.</summary>
    public (StatusEffectCombo? Combo, int Count) FindCombos(Ability ability)
    {
        if (ComboDisabled || _statusEffectComboDatabase == null || !ability.BaseModule.CanTriggerCombo) return default;
        StatusEffectCombo? first = null;
        int count = 0;
        bool makesDizzy = false;
        foreach (var foe in ActiveEnemies)
        {
            makesDizzy |= GreatBlows.MakesDizzy(ability, foe);
            if (foe.IsDead || _statusEffectComboDatabase.Find(type: null, foe.StatusEffects, by: ability) is not { } combo) continue;
            first ??= combo;
            count++;
        }
        return makesDizzy ? (first, count) : default;
    }

    private void Burst(BaseStats target, Ability by)
    {
        if (_statusEffectComboDatabase?.Find(type: null, target.StatusEffects, by: by) is not { } combo) return;
        _onBurst.Publish(by);
        TriggerCombo(target, by.AbilitySource.Stats, combo, by, harder: Bursting);
    }

    private StatusEffectCombo? FindCombo(HealthChangedEvent change) =>
        !change.TriggerCombo || ComboDisabled || change.Dodged || change.Source.Missed || change.DamageType == null ? null
            : _statusEffectComboDatabase?.Find(change.DamageType, change.Target.StatusEffects, change.StatusEffectAdded?.StatusEffect);

    private void TriggerCombo(BaseStats target, BaseStats? source, StatusEffectCombo combo, Ability? by, float harder = 1)
    {
        if (source is not { IsDestroyed: false }) return;
        combo.TriggerTargetResult(target, source, by, harder);
        foreach (var ally in GetAllies(target)) combo.TriggerAncillaryResult(target, ally, source, by);
    }
}
