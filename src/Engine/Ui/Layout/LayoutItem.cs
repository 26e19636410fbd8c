using Engine.Content;

namespace Engine.Ui;

/// <summary>What an object asks of the row, column or grid in which it stands. Numbers below 0 ask for nothing.</summary>
public sealed class LayoutItem : UiBehaviour
{
    [Authored] private float _width = -1;
    [Authored] private float _height = -1;

    /// <summary>The narrowest that the item may be squeezed when there is too little room.</summary>
    [Authored] private float _minWidth = -1;
    [Authored] private float _minHeight = -1;

    /// <summary>Texts wrap at this width.</summary>
    [Authored] private float _maxWidth = -1;

    /// <summary>The item's share of the room that is left over.</summary>
    [Authored] private float _grow;

    /// <summary>Stands where it wants, and the layout goes on as if it were not there.</summary>
    [Authored] private bool _free;

    public Vector2 Size => new(_width, _height);
    public Vector2 MinSize => new(_minWidth, _minHeight);
    public float MaxWidth => _maxWidth;
    public float Grow => _grow;
    public bool Free => _free;
}
