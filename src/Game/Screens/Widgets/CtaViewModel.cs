using Engine.Content;
using Engine.Ui;
using Talvik.Common.Text;
using Talvik.UI;

namespace Talvik.Screens.Widgets;

/// <summary>
/// The badge that says that something waits, and perhaps how much. Nothing is lost there, so it is not red. Beside one that matters more it
/// waits unseen.
/// </summary>
public sealed class CtaViewModel : AbstractViewModel<CtaModel>
{
    [Authored] private Label? _count;
    [Authored] private Image? _ground;

    /// <summary>Nothing else says what can be fetched here, so its number never waits.</summary>
    [Authored] private bool _countsAlways;

    /// <summary>Something else matters more just now.</summary>
    public bool IsQuiet
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            OnModelChanged();
        }
    }

    protected override void OnModelChanged()
    {
        Object.Active = Model?.Visible == true;
        bool isShown = !IsQuiet || (_countsAlways && Model?.Count != null);
        _ground?.Enabled = isShown;
        _count?.Object.Active = isShown;
        _count?.Text = Model?.Count switch { null => "!", >= 100 => "99+", int count => NumberTexts.Of(count) };
    }
}
