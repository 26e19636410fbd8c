namespace Talvik.Screens.Widgets;

public sealed class ElementIconPoolViewModel : ViewModelPool<ElementIconModel>;
