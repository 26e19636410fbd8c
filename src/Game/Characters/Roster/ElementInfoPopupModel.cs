namespace Talvik.Roster;

/// <summary>Shows which clique beats which.</summary>
public sealed class ElementInfoPopupModel
{
    public Action? OnDismissClicked;
}
