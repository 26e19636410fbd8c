using Engine.Streams;
using R3;
using Talvik.StatusEffects;

namespace Talvik.Stats;

/// <summary>A number that others change for a while. Their changes are applied in the order in which they came.</summary>
public sealed class ModifibleStat(float? min, float? max)
{
    private readonly List<StatModification> _baseModifications = [], _modifications = [];
    private readonly CurrentValue<float> _currentBaseValue = new(0), _currentValue = new(0);
    private float _originalBaseValue;

    public ModifibleStat(float baseValue, float? min, float? max) : this(min, max)
    {
        _originalBaseValue = baseValue;
        Calculate();
    }

    public float Value => _currentValue.Value;

    /// <summary>The value with its base modifiers only.</summary>
    public float BaseValue => _currentBaseValue.Value;

    public Observable<float> ObserveValue => _currentValue;
    public Observable<float> ObserveBaseValue => _currentBaseValue;

    /// <summary>The status effect behind the first modifier of the final value, if any.</summary>
    public StatusEffect? StatusEffect => _modifications.Count > 0 ? _modifications[0].StatusEffect : null;

    public void SetBaseValue(float value)
    {
        if (value == _originalBaseValue) return;
        _originalBaseValue = value;
        Calculate();
    }

    /// <param name="modifyBase">Changes the base value, and by it the final one.</param>
    public void AddModification(Guid id, float modifier, bool isMultiplier, bool modifyBase, StatusEffect? statusEffect = null)
    {
        (modifyBase ? _baseModifications : _modifications).Add(new StatModification(id, modifier, isMultiplier, statusEffect));
        Calculate();
    }

    /// <summary>Replaces a modifier, which thereby moves to the end of the order.</summary>
    public void UpdateModification(Guid id, float modifier, bool isMultiplier, bool modifyBase, StatusEffect? statusEffect = null)
    {
        Remove(_baseModifications, id);
        Remove(_modifications, id);
        AddModification(id, modifier, isMultiplier, modifyBase, statusEffect);
    }

    public void RemoveModification(Guid id)
    {
        if (Remove(_baseModifications, id)) Calculate();
        if (Remove(_modifications, id)) Calculate();
    }

    /// <param name="baseModifications">Also removes the modifiers of the base value.</param>
    public void RemoveModifications(bool baseModifications)
    {
        _modifications.Clear();
        if (baseModifications) _baseModifications.Clear();
        Calculate();
    }

    private static bool Remove(List<StatModification> modifications, Guid id)
    {
        for (int i = 0; i < modifications.Count; i++)
        {
            if (modifications[i].Id != id) continue;
            modifications.RemoveAt(i);
            return true;
        }
        return false;
    }

    /// <summary>Only the results are clamped: the final value starts from the unclamped base.</summary>
    private void Calculate()
    {
        float baseValue = Apply(_baseModifications, _originalBaseValue);
        float value = Apply(_modifications, baseValue);
        _currentBaseValue.Value = Limit(baseValue);
        _currentValue.Value = Limit(value);
    }

    private static float Apply(List<StatModification> modifications, float value)
    {
        foreach (var modification in modifications)
            value = modification.IsMultiplier ? value * modification.Modifier : value + modification.Modifier;
        return value;
    }

    private float Limit(float value) => MathF.Min(MathF.Max(value, min ?? float.NegativeInfinity), max ?? float.PositiveInfinity);
}

/// <param name="Id">Identifies the modifier for its removal.</param>
/// <param name="IsMultiplier">Multiplies instead of adding.</param>
/// <param name="StatusEffect">The status effect that caused the modifier, if any.</param>
public readonly record struct StatModification(Guid Id, float Modifier, bool IsMultiplier, StatusEffect? StatusEffect);
