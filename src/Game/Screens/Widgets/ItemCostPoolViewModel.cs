/*
 * Closes the generic view pool over ItemCostModel, adding nothing itself.
 */
using Talvik.Inventory;
using Talvik.UI;

namespace Talvik.Screens.Widgets;

public sealed class ItemCostPoolViewModel : ViewModelPool<ItemCostModel>;
