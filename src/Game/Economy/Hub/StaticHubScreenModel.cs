namespace Talvik.Hub;

/// <summary>A courtyard with nothing but a play button.</summary>
public sealed class StaticHubScreenModel
{
    public Action? OnPlayClicked;
}
