namespace Engine.Injection;

/// <summary>A field that the container fills.</summary>
/// <param name="id">Which one, where several of a type are bound.</param>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InjectAttribute(string? id = null) : Attribute
{
    public string? Id => id;

    /// <summary>Stays empty when nothing of the kind is bound.</summary>
    public bool Optional { get; init; }
}
