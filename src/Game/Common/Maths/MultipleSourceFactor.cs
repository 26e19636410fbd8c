namespace Talvik.Common.Maths;

/// <summary>The product of factors that several owners contribute to one quantity, such as the pace of the game. 1 without any.</summary>
public sealed class MultipleSourceFactor
{
    private readonly OrderedDictionary<object, FactorData> _factors = [];

    /// <summary>Called with the product after every change of the factors, also when it came out the same.</summary>
    public event Action<float>? OnValueChanged;

    public float Value { get; private set; } = 1;

    /// <summary>A factor of higher priority that lies under the same key already stays.</summary>
    public void AddFactor(object key, FactorData factorData)
    {
        if (_factors.TryGetValue(key, out var stored) && stored.Priority > factorData.Priority) return;
        _factors[key] = factorData;
        Recompute();
    }

    /// <summary>Only its owner can take a factor away.</summary>
    public bool RemoveFactor(object key, object? source)
    {
        if (!_factors.TryGetValue(key, out var stored) || !ReferenceEquals(stored.Source, source)) return false;
        _factors.Remove(key);
        Recompute();
        return true;
    }

    public void RemoveFactorsFromSource(object? source)
    {
        for (int i = _factors.Count - 1; i >= 0; i--)
            if (ReferenceEquals(_factors.GetAt(i).Value.Source, source)) _factors.RemoveAt(i);
        Recompute();
    }

    private void Recompute()
    {
        float product = 1;
        for (int i = 0; i < _factors.Count; i++) product *= _factors.GetAt(i).Value.Factor;
        Value = product;
        OnValueChanged?.Invoke(product);
    }

    /// <param name="Source">The owner, compared by identity.</param>
    public readonly record struct FactorData(object? Source, float Factor, int Priority = 0);
}
