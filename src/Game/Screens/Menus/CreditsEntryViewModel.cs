using Engine.Content;
using Engine.Ui;
using Talvik.Credits;
using Talvik.UI;

namespace Talvik.Screens.Menus;

public sealed class CreditsEntryViewModel : AbstractViewModel<CreditsEntryModel>
{
    [Authored] private Label? _name;

    protected override void OnModelChanged()
    {
        _name?.Text = Model!.Name;
    }
}

public sealed class CreditsEntryPoolViewModel : ViewModelPool<CreditsEntryModel>;
