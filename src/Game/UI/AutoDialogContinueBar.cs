namespace Talvik.UI;

/// <summary>Counts down to the next line of a dialogue that goes on by itself.</summary>
public sealed class AutoDialogContinueBar : DelayedActionBar
{
    public void BeginShowingDelay(float delay, bool useScaledTime)
    {
        EndDelay();
        BeginDelay(delay, useScaledTime, fadeOutOnCancel: false);
    }

    public void EndShowingDelay() => EndDelay();
}
