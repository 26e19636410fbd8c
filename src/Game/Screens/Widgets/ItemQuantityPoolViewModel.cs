namespace Talvik.Screens.Widgets;

public sealed class ItemQuantityPoolViewModel : ViewModelPool<ItemQuantityModel>;
