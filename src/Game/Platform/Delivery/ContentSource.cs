namespace Talvik.Delivery;

/// <summary>Where downloads come from.</summary>
/// <param name="Badge">Which version of the content belongs to this version of the game.</param>
public sealed record ContentSource(string? Environment, string? Bucket, string Badge);
