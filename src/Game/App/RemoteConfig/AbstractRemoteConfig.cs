using System.Reflection;

namespace Talvik.RemoteConfig;

/// <summary>Values for some fields of an authored definition. What is absent leaves the definition as it is.</summary>
/// <typeparam name="TRemote">The deriving record itself.</typeparam>
/// <typeparam name="TTarget">The definition.</typeparam>
public abstract class AbstractRemoteConfig<TRemote, TTarget> where TTarget : class
{
    private static readonly (FieldInfo Value, FieldInfo Target)[] Pairs = [.. FindPairs()];

    /// <summary>Changes the definition itself, for the whole run.</summary>
    public virtual void Apply(TTarget config)
    {
        foreach (var (value, target) in Pairs)
            if (value.GetValue(this) is { } present) target.SetValue(config, present);
    }

    /// <summary>Pairs each marked value with its target field. Values without such a field are skipped.</summary>
    private static IEnumerable<(FieldInfo, FieldInfo)> FindPairs()
    {
        foreach (var field in typeof(TRemote).GetFields())
            if (field.GetCustomAttribute<RemoteConfigValueAttribute>() is { } mark
                && typeof(TTarget).GetField(mark.ValueName) is { } target)
                yield return (field, target);
    }
}
