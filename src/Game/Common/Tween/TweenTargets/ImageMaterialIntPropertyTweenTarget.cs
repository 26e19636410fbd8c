/*
 * Animates a whole-number material property through the picture's own material copy, which the
 * base classes manage. They call `Lerp` for each step and pass its result to `SetProperty`.
 */
using Engine.Content;
using Engine.Rendering;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

public sealed class ImageMaterialIntPropertyTweenTarget : ImageMaterialPropertyTweenTarget<int>
{
    /// <summary>How values in between are rounded to whole numbers.</summary>
    [Authored] private Method _method = Method.Round;

    protected override int Lerp(int initialValue, int target, float fraction)
    {
        // Mixes as floats first, so that `_method` decides the step: from 0 to 5 at 0.5 gives 2.5,
        // which becomes 2 with Round or Floor and 3 with Ceil.
        float exact = MathUtils.Lerp(initialValue, target, fraction);
        return (int)(_method switch
        {
            Method.Round => MathF.Round(exact),
            Method.Floor => MathF.Floor(exact),
            Method.Ceil => MathF.Ceiling(exact),
            _ => throw new ArgumentOutOfRangeException(nameof(_method), _method, null),
        });
    }

    protected override int GetProperty(Material material, string name) => material.GetInt(name);
    protected override void SetProperty(Material material, string name, int value) => material.SetInt(name, value);

    public enum Method
    {
        /// <summary>To the nearest; a half goes to the even neighbour.</summary>
        Round,
        Floor,
        Ceil,
    }
}
