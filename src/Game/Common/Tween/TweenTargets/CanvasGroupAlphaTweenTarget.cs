/*
 * Supplies the base class with a canvas group, the access to its alpha and the function that mixes
 * two alphas.
 */
using Engine.Content;
using Engine.Ui;
using Talvik.Common.Maths;

namespace Talvik.Common.Tween;

/// <summary>Animates the alpha of a canvas group.</summary>
public sealed class CanvasGroupAlphaTweenTarget() : PropertyTweenTarget<CanvasGroup, float>(MathUtils.Lerp)
{
    [Authored] private CanvasGroup? _canvasGroup;

    /// <summary>
    /// Null as long as no group is assigned.
    /// </summary>
    protected override CanvasGroup? Target => _canvasGroup;
    protected override float Read(CanvasGroup group) => group.Alpha;
    protected override void Write(CanvasGroup group, float alpha) => group.Alpha = alpha;
}
