using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Shop;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>A stretch of shelf. It leaves with its sign when it has no offers.</summary>
public sealed class ShopCategoryViewModel : AbstractViewModel<ShopCategoryModel>
{
    /// <summary>The category whose offers it shows, spelled as the offers spell it.</summary>
    [Authored(Required = true)] private string _category = "";
    [Authored(Required = true)] private ShopItemPoolViewModel _itemPool = null!;

    [Inject] private readonly ShopService _shopService = null!;

    protected override void OnStarted() =>
        Keep(_shopService.ObserveShopCategoryModel(_category).Prepend(default(ShopCategoryModel)).Subscribe(model => Model = model));

    protected override void OnModelChanged()
    {
        if (ShowOrHide()) _itemPool.Model = Model.Items;
    }
}
