/*
 * Shows one company of the credits with its icon, name and departments, and declares the pool for
 * such blocks. The departments go on to a nested pool, which shows each with its entries.
 */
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
        if (Model is not { } company) return;
        _icon.Sprite = company.Icon;
        // A company without an icon gets no empty image in its place.
        _icon.Object.Active = company.Icon != null;
        _name.ShowUnlessEmpty(company.Name);
        _departments.Model = company.Departments;
    }
}

public sealed class CreditsCompanyPoolViewModel : ViewModelPool<CreditsCompanyModel>;
