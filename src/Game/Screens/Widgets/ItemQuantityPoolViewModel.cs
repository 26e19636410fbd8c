/*
 * Gets all its behaviour from ViewModelPool, closed over ItemQuantityModel.
 */
using Talvik.Inventory;
using Talvik.UI;

namespace Talvik.Screens.Widgets;

public sealed class ItemQuantityPoolViewModel : ViewModelPool<ItemQuantityModel>;
