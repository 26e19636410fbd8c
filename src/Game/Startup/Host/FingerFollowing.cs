using Engine.Ui;
using Talvik.Tutorials;

namespace Talvik.Host;

public static class FingerFollowing
{
    /// <summary>Clicks where the finger of a lesson points, or holds the button if that is what the lesson is about.</summary>
    /// <param name="wait">Lets so many seconds of real time pass in the game.</param>
    public static void Follow(this UiProbe probe, FingerPointerModel finger, Action<float> wait) =>
        probe.ClickAt(finger.TargetScreenRect.Middle, hold: finger.Held == null ? null : () => wait(1));
}
