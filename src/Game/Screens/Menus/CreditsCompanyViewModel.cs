using Engine.Content;
using Engine.Ui;
using Talvik.Credits;
using Talvik.UI;

namespace Talvik.Screens.Menus;

public sealed class CreditsCompanyViewModel : AbstractViewModel<CreditsCompanyModel>
{
    [Authored(Required = true)] private Image _icon = null!;
    [Authored(Required = true)] private Label _name = null!;
    [Authored(Required = true)] private CreditsDepartmentPoolViewModel _departments = null!;

    protected override void OnModelChanged()
    {
        _icon.Sprite = Model!.Icon;
        _icon.Object.Active = Model.Icon != null;
        _name.ShowUnlessEmpty(Model!.Name);
        _departments.Model = Model!.Departments;
    }
}

public sealed class CreditsCompanyPoolViewModel : ViewModelPool<CreditsCompanyModel>;
