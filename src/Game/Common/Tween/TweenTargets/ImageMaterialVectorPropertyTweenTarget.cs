/*
 * Animates a vector property on the picture's own material copy, which the base classes manage.
 */
using Engine.Rendering;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

/// <summary>Moves the first three parts; the fourth becomes 0.</summary>
public sealed class ImageMaterialVectorPropertyTweenTarget : ImageMaterialPropertyTweenTarget<Vector4>
{
    /// <summary>
    /// The fourth part of both start and target is ignored, so a property that uses it loses its
    /// value at the first step.
    /// </summary>
    protected override Vector4 Lerp(Vector4 initialValue, Vector4 target, float fraction) =>
        new(VectorUtils.Lerp(initialValue.AsVector3(), target.AsVector3(), fraction), 0);

    protected override Vector4 GetProperty(Material material, string name) => material.GetVector(name);
    protected override void SetProperty(Material material, string name, Vector4 value) => material.SetVector(name, value);
}
