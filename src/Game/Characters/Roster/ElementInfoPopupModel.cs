namespace Talvik.Roster;

/// <summary>Shows which element beats which.</summary>
public sealed class ElementInfoPopupModel
{
    public Action? OnDismissClicked;
}
