/*
 * Shows one department of the credits, its name above its entries, and declares the pool that a
 * company block fills. The entries are handed to a further pool.
 */
using Engine.Content;
using Engine.Ui;
using Talvik.Credits;
using Talvik.UI;

namespace Talvik.Screens.Menus;

public sealed class CreditsDepartmentViewModel : AbstractViewModel<CreditsDepartmentModel>
{
    [Authored(Required = true)] private Label _name = null!;
    [Authored(Required = true)] private CreditsEntryPoolViewModel _entries = null!;

    protected override void OnModelChanged()
    {
        _name.ShowUnlessEmpty(Model!.Name);
        _entries.Model = Model.Entries;
    }
}

public sealed class CreditsDepartmentPoolViewModel : ViewModelPool<CreditsDepartmentModel>;
