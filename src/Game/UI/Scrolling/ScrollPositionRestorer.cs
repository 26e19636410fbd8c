using Engine.Ui;

namespace Talvik.UI;

/// <summary>On the content of a scroll view: it opens at its authored start each time.</summary>
public sealed class ScrollPositionRestorer : UiBehaviour
{
    private Vector2 _startingPosition;

    protected override void OnCreated() => _startingPosition = Rect.AnchoredPosition;

    protected override void OnEnabled() => Rect.AnchoredPosition = _startingPosition;
}
