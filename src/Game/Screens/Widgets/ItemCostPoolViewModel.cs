namespace Talvik.Screens.Widgets;

public sealed class ItemCostPoolViewModel : ViewModelPool<ItemCostModel>;
