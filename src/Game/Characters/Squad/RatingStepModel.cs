using Engine.Values;

namespace Talvik.Squad;

/// <summary>One rating on the scale of all ratings.</summary>
/// <param name="IsCurrent">The squad has this rating.</param>
public sealed record RatingStepModel(string Label, Colour Colour, bool IsCurrent);
