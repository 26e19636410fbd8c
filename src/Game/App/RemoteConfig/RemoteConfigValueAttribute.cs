namespace Talvik.RemoteConfig;

/// <summary>Marks a value that overwrites a field of the authored definition.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class RemoteConfigValueAttribute(string valueName) : Attribute
{
    /// <summary>The name of that field.</summary>
    public string ValueName => valueName;
}
