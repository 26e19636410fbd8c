using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.DebugTools.RoomTest;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Stats;

namespace Talvik.DebugTools.AbilityTest;

// The chosen ability: who stands where for it, how far it is, and its cast.
public sealed partial class AbilityTestUI
{
    [Authored(Required = true)] private Button _triggerAbilityButton = null!;
    [Authored(Required = true)] private Image _abilityCastingProgressBar = null!;
    [Authored(Required = true)] private Image _abilityCooldownProgressBar = null!;
    [Authored(Required = true)] private Label _abilityName = null!;
    [Authored(Required = true)] private SceneObject _friendlyTrainingDummiesContainer = null!;
    [Authored(Required = true)] private SceneObject _enemyTrainingDummiesContainer = null!;

    /// <summary>The share of an ability's range at which its dummy stands.</summary>
    [Authored] private float _maxRangeModifier = 0.95f;

    /// <summary>The arena's length. Abilities with a longer range are tried from nearby.</summary>
    [Authored] private float _furthest = float.PositiveInfinity;

    /// <summary>The distance of the dummies for those abilities.</summary>
    [Authored] private float _nearby = 4;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly PotionsService _potionsService = null!;
    [Inject] private readonly InventoryService _inventoryService = null!;

    private readonly CompositeDisposable _abilityDisposables = [];
    private BaseStats[] _enemyTrainingDummies = [], _friendlyTrainingDummies = [];
    private Dictionary<BaseStats, Vector3> _places = [];

    private void FindDummies()
    {
        _enemyTrainingDummies = [.. _enemyTrainingDummiesContainer.GetAllBelow<BaseStats>(withInactive: true)];
        _friendlyTrainingDummies = [.. _friendlyTrainingDummiesContainer.GetAllBelow<BaseStats>(withInactive: true)];
        _places = _enemyTrainingDummies.Concat(_friendlyTrainingDummies)
            .ToDictionary(static dummy => dummy, static dummy => dummy.Transform.LocalPosition);
    }

    private void Follow(Ability? ability)
    {
        _abilityDisposables.Clear();
        var character = ActiveCharacter;
        bool Targets(AbilityTargetType side) => character != null && ability?.TargetType.HasFlag(side) == true;
        Show(_friendlyTrainingDummiesContainer, _friendlyTrainingDummies, Targets(AbilityTargetType.Ally));
        Show(_enemyTrainingDummiesContainer, _enemyTrainingDummies, Targets(AbilityTargetType.Enemy));
        _abilityName.Text = ability?.Name ?? "None";
        ShowRows(ability);
        ShowProgress(ability?.State.Phase, 0);
        if (ability == null) return;

        Charge(ability);
        _abilityDisposables.Add(ability.ObserveState().Subscribe(state => ShowProgress(state.Phase, ability.Progress)));
        if (character == null) return;
        Forget(character, ability);
        Reset(character, ability);
        _abilityDisposables.Add(ability.ObservePhase().Skip(1)
            .Where(static phase => phase == AbilityPhase.Idle).Subscribe(_ => Reset(character, ability)));
    }

    /// <summary>Only dummies that are seen take part: abilities for everybody would find the others too.</summary>
    private void Show(SceneObject container, BaseStats[] dummies, bool shown)
    {
        container.Active = shown;
        foreach (var dummy in dummies)
        {
            if (shown) _combatService.AddActiveEnemy(dummy);
            else _combatService.RemoveActiveEnemy(dummy);
        }
    }

    private void ShowProgress(AbilityPhase? phase, float progress)
    {
        _abilityCooldownProgressBar.FillAmount = phase switch { null => 0, AbilityPhase.Cooldown => progress, _ => 1 };
        _abilityCastingProgressBar.FillAmount = phase == AbilityPhase.Casting ? progress : 0;
    }

    /// <summary>Puts the caster in the middle, and the dummies, also pushed ones, back at the ability's range.</summary>
    private void Reset(Character character, Ability ability)
    {
        character.Transform.Position = new Vector3(0, character.Transform.Position.Y, 0);
        character.Transform.Rotation = Quaternion.Identity;
        float reach = ability.MaxRange * _maxRangeModifier;
        var place = character.Transform.Position + character.Transform.Forward * (reach > _furthest ? _nearby : reach);
        _friendlyTrainingDummiesContainer.Transform.Position = place;
        _enemyTrainingDummiesContainer.Transform.Position = place;
        foreach (var (dummy, own) in _places) dummy.Transform.LocalPosition = own;
    }

    /// <summary>Removes what earlier casts left, and halves the health of a caster whose ability is not aimed at enemies.</summary>
    private void Forget(Character character, Ability ability)
    {
        foreach (var stats in _places.Keys.Append(character.Stats))
        {
            stats.ModifyShield(-stats.Shield);
            stats.ModifyAttackBlocks(-stats.AttackBlocks);
            stats.StatusEffects?.RemoveAllStatusEffects();
            stats.RemoveStatModifiers(Stat.Dot, baseModifiers: true); // some foes wither when a fight takes too long
        }
        foreach (var enemy in _enemyTrainingDummies)
            if (enemy.IsDead) enemy.Recover();
        if (character.Stats.IsDead) character.Stats.Recover();
        character.Stats.SetHealth(character.Stats.GetMaxHealth() * (ability.TargetType.HasFlag(AbilityTargetType.Enemy) ? 1 : 0.5f));
    }

    private void Trigger()
    {
        if (_currentAbilitySet == null || _currentAbility.Value is not { } ability || ActiveCharacter is not { } character) return;
        var dummies = ability.TargetType.HasFlag(AbilityTargetType.Ally) ? _friendlyTrainingDummies : _enemyTrainingDummies;
        if (dummies.Length == 0) return;
        Provide(character, ability);
        if (ability.CutsceneModule == null) ability.AbilitySource.ChannelAbility(ability, dummies[0]);
        else ability.AbilitySource.TryAbility(ability, dummies[0]);
    }

    /// <summary>
    /// Revives the caster and gives what a run would: mana, potions, a full supercharge. Cooldowns still take their time.
    /// </summary>
    private void Provide(Character character, Ability ability)
    {
        if (character.Stats.IsDead)
        {
            character.Stats.Recover();
            Reset(character, ability);
        }
        _characterParty.ModifyMana(_characterParty.MaxManaValue);
        if (ability.ChargeModule is not (AbilityStatCooldownModule or AbilityChargeDurationModule)) Charge(ability);
    }

    private void Charge(Ability ability)
    {
        if (ability.ChargeModule is PotionChargeModule potion) Hand(potion.PotionItemDefinition);
        if (ability.State.Phase != AbilityPhase.Cooldown) return;
        ability.ChargeModule.FullyCharge();
        ability.EnterCooldownState();
    }

    /// <summary>A potion can be drunk only when it is owned and equipped.</summary>
    private void Hand(PotionItemDefinition potion)
    {
        if (_inventoryService.GetItemQuantity(potion) < 1)
            _inventoryService.AddItems([new InventoryItemQuantity(potion, 1)], updateSave: false);
        _potionsService.SetPotions([potion], triggerSave: false);
        _potionsService.ResetPotionCharges();
    }
}
