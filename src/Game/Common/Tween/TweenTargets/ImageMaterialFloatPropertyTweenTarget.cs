/*
 * Moves a named float property of a material, by giving the generic base class the mix, the read
 * and the write; it holds no state itself.
 */
using Engine.Rendering;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

public sealed class ImageMaterialFloatPropertyTweenTarget : ImageMaterialPropertyTweenTarget<float>
{
    protected override float Lerp(float initialValue, float target, float fraction) => MathUtils.Lerp(initialValue, target, fraction);
    protected override float GetProperty(Material material, string name) => material.GetFloat(name);
    protected override void SetProperty(Material material, string name, float value) => material.SetFloat(name, value);
}
