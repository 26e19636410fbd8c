/*
 * Closes the generic view pool over ElementIconModel, adding nothing itself.
 */
using Talvik.Roster;
using Talvik.UI;

namespace Talvik.Screens.Widgets;

public sealed class ElementIconPoolViewModel : ViewModelPool<ElementIconModel>;
