using Engine.Ui;

namespace Talvik.UI;

/// <summary>A scroll view for owners who move it themselves and leave it alone while <see cref="ScrollView.Dragging"/>.</summary>
public sealed class DragDetectScrollRect : ScrollView;
