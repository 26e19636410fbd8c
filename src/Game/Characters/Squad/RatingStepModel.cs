using Engine.Values;

namespace Talvik.Squad;

/// <summary>One rating on the scale of all ratings.</summary>
/// <param name="Reached">How far the power of a squad with this rating has come from the worse one to the better one, from 0 to 1.</param>
public sealed record RatingStepModel(string Label, Colour Colour, float? Reached)
{
    /// <summary>The squad has this rating.</summary>
    public bool IsCurrent => Reached != null;
}
