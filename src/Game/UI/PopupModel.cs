namespace Talvik.UI;

/// <summary>Something that the player reads and closes.</summary>
public class PopupModel
{
    public Action? OnDismissClicked;
}
