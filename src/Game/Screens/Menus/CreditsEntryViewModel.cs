/*
 * Shows a single name in the credits, the innermost level below company and department, and
 * declares the pool for such names.
 */
using Engine.Content;
using Engine.Ui;
using Talvik.Credits;
using Talvik.UI;

namespace Talvik.Screens.Menus;

public sealed class CreditsEntryViewModel : AbstractViewModel<CreditsEntryModel>
{
    [Authored(Required = true)] private Label _name = null!;

    protected override void OnModelChanged()
    {
        _name.Text = Model!.Name;
    }
}

public sealed class CreditsEntryPoolViewModel : ViewModelPool<CreditsEntryModel>;
