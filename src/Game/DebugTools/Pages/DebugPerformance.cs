namespace Talvik.DebugTools.Pages;

/// <summary>Has no controls yet; the frame rate is on the quality page.</summary>
public sealed class DebugPerformance() : DebugPage("Performance")
{
    protected override void AddRows()
    {
    }
}
