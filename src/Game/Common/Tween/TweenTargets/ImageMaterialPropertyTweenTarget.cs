using Engine.Content;
using Engine.Rendering;
using Talvik.Common.Data;

namespace Talvik.Common.Tween;

/// <summary>Moves a property from one value to another.</summary>
public abstract class ImageMaterialPropertyTweenTarget<T> : ImageMaterialPropertyTweenTargetBase where T : struct
{
    [Authored] private T _targetValue;

    /// <summary>The start value. Left out, it is the property's present value.</summary>
    [Authored] private SerializedOptional<T> _initialValue;

    private protected sealed override IInterpolator GetInterpolatorImpl(Action reset, Func<bool> checkValid, Material material) =>
        Interpolator.Create(
            reset, (T?)_initialValue ?? GetProperty(material, _propertyName), _targetValue, checkValid, value =>
                SetProperty(material, _propertyName, value), Lerp);

    protected abstract T Lerp(T initialValue, T target, float fraction);
    protected abstract T GetProperty(Material material, string name);
    protected abstract void SetProperty(Material material, string name, T value);
}
