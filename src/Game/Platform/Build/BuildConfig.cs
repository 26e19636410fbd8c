namespace Talvik.Build;

/// <summary>Whether the game runs for players or for testers.</summary>
public struct BuildConfig
{
    /// <summary>Hides everything that is meant for developers and testers.</summary>
    public bool PresentationMode;
}
