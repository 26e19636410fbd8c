namespace Talvik.Credits;

public sealed class CreditsScreenModel
{
    public Action? DismissClicked;
}
