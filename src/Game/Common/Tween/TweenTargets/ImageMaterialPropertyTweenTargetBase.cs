using System.Runtime.CompilerServices;
using Engine.Content;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Common.Objects;

namespace Talvik.Common.Tween;

/// <summary>
/// Changes a property of a picture's material. Materials are shared, so the picture gets a copy of its own for as long as anybody changes
/// it, and its former one back when the last of them restores.
/// </summary>
public abstract class ImageMaterialPropertyTweenTargetBase : ITweenTarget
{
    private static readonly ConditionalWeakTable<Image, MaterialInstanceData> Copies = []; // forgets pictures that are gone

    [Authored] private Image? _image;

    /// <summary>The material property's name in the shader.</summary>
    [Authored] private protected string _propertyName = "";

    public IInterpolator? GetInterpolator()
    {
        if (EngineObjectUtils.IsNull(_image) || _image.Material is not { } material) return null;
        var image = _image;
        var data = Copies.TryGetValue(image, out var known) ? known.CountUp() : new MaterialInstanceData(material, material.Copy(), 1);
        Copies.AddOrUpdate(image, data);
        image.Material = data.NewMaterial;
        return GetInterpolatorImpl(() => Reset(image), image.Exists, data.NewMaterial);
    }

    private protected abstract IInterpolator GetInterpolatorImpl(Action reset, Func<bool> checkValid, Material material);

    private static void Reset(Image image)
    {
        if (!Copies.TryGetValue(image, out var data)) return;
        if (data.Tweens >= 2)
        {
            Copies.AddOrUpdate(image, data.CountDown());
            return;
        }
        image.Material = data.OriginalMaterial;
        Copies.Remove(image);
    }

    /// <param name="Tweens">How many use the copy.</param>
    public sealed record MaterialInstanceData(Material OriginalMaterial, Material NewMaterial, int Tweens)
    {
        public MaterialInstanceData CountUp() => this with { Tweens = Tweens + 1 };
        public MaterialInstanceData CountDown() => this with { Tweens = Tweens - 1 };
    }
}
