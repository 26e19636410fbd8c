using R3;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Rendering;
using Engine.Streams;
using Engine.Ui;
using Engine.Figures;
using Talvik.UI;
using Talvik.Common.Objects;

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
