namespace Talvik.Hub;

/// <summary>A tab at the lower edge, which leads to one of the screens between runs.</summary>
public sealed class FrontendTabModel
{
    public bool Active;
    public bool Locked;

    /// <summary>The player level that opens the tab, counted from 0.</summary>
    public int UnlockLevel;
    public Action? OnClicked;
}
