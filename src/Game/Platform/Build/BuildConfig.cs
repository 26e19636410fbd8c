namespace Talvik.Build;

/// <summary>For whom this build is.</summary>
public struct BuildConfig
{
    /// <summary>Hides everything that is meant for developers and testers.</summary>
    public bool PresentationMode;
}
