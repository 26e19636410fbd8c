using Engine.Content;
using Engine.Ui;
using Talvik.Credits;
using Talvik.UI;

namespace Talvik.Screens.Menus;

public sealed class CreditsDepartmentViewModel : AbstractViewModel<CreditsDepartmentModel>
{
    [Authored] private Label? _name;
    [Authored] private CreditsEntryPoolViewModel? _entries;

    protected override void OnModelChanged()
    {
        _name?.ShowUnlessEmpty(Model!.Name);
        _entries?.Model = Model!.Entries;
    }
}

public sealed class CreditsDepartmentPoolViewModel : ViewModelPool<CreditsDepartmentModel>;
