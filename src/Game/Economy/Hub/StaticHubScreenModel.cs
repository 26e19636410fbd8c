namespace Talvik.Hub;

/// <summary>A hub with nothing but a play button.</summary>
public sealed class StaticHubScreenModel
{
    public Action? OnPlayClicked;
}
