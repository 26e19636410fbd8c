namespace Engine.Content;

/// <summary>A private field that content files fill. `_warning` is written `warning` there. Public fields are authored without the mark.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute
{
    /// <summary>The file may not leave it out.</summary>
    public bool Required { get; init; }
}
