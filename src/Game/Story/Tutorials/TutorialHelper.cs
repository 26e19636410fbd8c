namespace Talvik.Tutorials;

public static class TutorialHelper
{
    /// <summary>Takes the id of an anchor from an entry of the catalogue.</summary>
    public static void GetUIElementData(string uiElement, out string uiElementName)
    {
        int slash = uiElement.IndexOf('/');
        if (slash < 0) throw new ArgumentException($"'{uiElement}' names no group.", nameof(uiElement));
        uiElementName = uiElement[(slash + 1)..];
    }
}
