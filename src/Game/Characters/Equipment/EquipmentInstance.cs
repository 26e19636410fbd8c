/*
 * Adds the stat modifiers of its current level to a wearer, and later takes the same ones away.
 * The stats return an id for each modifier, and the removal works from these remembered ids, not
 * from the config. That is why an upgrade can change the level between removing and applying.
 */
using Engine.Content;
using Engine.Objects;
using Talvik.Stats;

namespace Talvik.Equipment;

/// <summary>One piece of equipment, which raises the stats of whoever wears it.</summary>
public sealed class EquipmentInstance : Behaviour
{
    [Authored(Required = true)] private EquipmentConfig _config = null!;

    private readonly List<ModifierReference> _appliedModifiers = [];
    private BaseStats? _characterStats;

    public EquipmentConfig Config => _config;
    public int CurrentLevel { get; private set; }
    /// <summary>
    /// Levels past the end use the last entry: with three entries, level 5 reads index 2. An empty
    /// list gives index -1, and so a default entry without model or modifiers.
    /// </summary>
    public EquipmentLevelConfig Level => _config.Levels.ElementAtOrDefault(Math.Min(CurrentLevel, _config.Levels.Length - 1));
    public Template? Model => Level.Model;
    public EquipmentStatModification[] Modifiers => Level.StatModifications ?? [];

    public void Equip(BaseStats stats, int? currentLevel = null)
    {
        // Frees the former wearer while they are still known here; otherwise their modifiers could
        // not be removed.
        Unequip();
        (CurrentLevel, _characterStats) = (currentLevel ?? CurrentLevel, stats);
        ApplyModifiers();
    }

    public void Unequip()
    {
        // Needs the wearer, so they are forgotten only afterwards.
        RemoveModifiers();
        _characterStats = null;
    }

    public void Upgrade(int level)
    {
        RemoveModifiers();
        CurrentLevel = level;
        ApplyModifiers();
    }

    public void ApplyModifiers()
    {
        // With nobody wearing the piece, an upgrade changes only its level.
        if (_characterStats is not { } stats) return;
        foreach (var change in Modifiers)
            _appliedModifiers.Add(
                new(stats.AddStatModifier(change.StatType, change.Modifier, change.IsMultiplier, modifyBase: true), change.StatType));
    }

    public void RemoveModifiers()
    {
        foreach (var applied in _appliedModifiers) _characterStats?.RemoveStatModifier(applied.StatType, applied.Id);
        _appliedModifiers.Clear();
    }

    private readonly record struct ModifierReference(Guid Id, Stat StatType);
}
