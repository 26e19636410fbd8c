namespace Talvik.Shop;

/// <summary>Exists while the shop is the open tab. The shelves have models of their own.</summary>
public sealed class ShopScreenModel;

/// <summary>The offers of one category.</summary>
public sealed class ShopCategoryModel
{
    public List<ShopItemModel> Items = [];
}
