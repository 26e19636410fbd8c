namespace Engine.Content;

/// <summary>
/// A private field that content files fill. `_warning` is written `warning` there. Public fields are authored without the mark.
/// </summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AuthoredAttribute : Attribute
{
    /// <summary>The file may not leave it out.</summary>
    public bool Required { get; init; }

    /// <summary>Tells its owner from others for good, in saved games too. Left out, it is made from the owner's name.</summary>
    public bool IsId { get; init; }

    /// <summary>A list whose items may be written as null.</summary>
    public bool HasGaps { get; init; }

    /// <summary>
    /// The text, or each text of the list, has to name something of this kind. An empty text names nothing and is allowed.
    /// </summary>
    public NameKind Names { get; init; }

    /// <summary>The text brings a name of this kind into being, which other fields may then name.</summary>
    public NameKind Declares { get; init; }

    /// <summary>The lowest number allowed.</summary>
    public double Min { get; init; } = double.NegativeInfinity;

    /// <summary>The highest number allowed.</summary>
    public double Max { get; init; } = double.PositiveInfinity;
}
