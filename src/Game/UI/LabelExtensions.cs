using Engine.Ui;

namespace Talvik.UI;

public static class LabelExtensions
{
    /// <summary>An empty text takes no room.</summary>
    public static void ShowUnlessEmpty(this Label label, string? text)
    {
        label.Text = text ?? "";
        label.Object.Active = label.Text.Length > 0;
    }
}
