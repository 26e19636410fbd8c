using Engine.Content;
using Engine.Ui;
using Talvik.Credits;
using Talvik.UI;

namespace Talvik.Screens.Menus;

public sealed class CreditsCompanyViewModel : AbstractViewModel<CreditsCompanyModel>
{
    [Authored] private Image? _icon;
    [Authored] private Label? _name;
    [Authored] private CreditsDepartmentPoolViewModel? _departments;

    protected override void OnModelChanged()
    {
        if (_icon != null)
        {
            _icon.Sprite = Model!.Icon;
            _icon.Object.Active = Model.Icon != null;
        }
        _name?.ShowUnlessEmpty(Model!.Name);
        _departments?.Model = Model!.Departments;
    }
}

public sealed class CreditsCompanyPoolViewModel : ViewModelPool<CreditsCompanyModel>;
