using Engine.Content;
using Engine.Ui;
using Talvik.Common.Text;
using Talvik.UI;

namespace Talvik.Screens.Widgets;

/// <summary>The red badge that says that something waits.</summary>
public sealed class CtaViewModel : AbstractViewModel<CtaModel>
{
    [Authored] private Label? _count;

    protected override void OnModelChanged()
    {
        Object.Active = Model?.Visible == true;
        _count?.Text = Model?.Count switch { null => "!", >= 100 => "99+", int count => NumberTexts.Of(count) };
    }
}
