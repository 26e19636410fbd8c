using Engine.Figures;
using Engine.Loop;

namespace Talvik.Common.Objects;

public static class AnimationUtils
{
    /// <summary>
    /// Tells when a state begins, and when it has been played once or left. Waits for it as long as there is an animator.
    /// </summary>
    public static async Task StartMonitoringAnimation(Animator? animator, int stateNameHash, Action? onStarted, Action onEnded)
    {
        for (bool started = false; animator.Exists(); await Wait.EndOfFrame())
        {
            bool isShown = animator.States.Current.Hash == stateNameHash;
            if (started && (!isShown || animator.States.NormalisedTime >= 1)) break;
            if (started || !isShown) continue;
            started = true;
            onStarted?.Invoke();
        }
        onEnded();
    }
}
