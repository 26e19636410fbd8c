namespace Talvik.Animatics;

// STAND-IN: who tells animatics in their scenes
public sealed class AnimaticService
{
    public void ShowAnimatic(AnimaticConfig animatic, Action onComplete) => onComplete();
}
