using Engine.Content;
using Engine.Ui;

namespace Talvik.Screens.Rewards;

/// <summary>Makes room for a summary's tiles: one row while they fit, else smaller ones in two rows, beyond which it scrolls.</summary>
public sealed class TileShelf : UiBehaviour
{
    /// <summary>Units beside the tiles, and above and below them, for badges and the star of a new hero, which stick out.</summary>
    private const float Margin = 40, HighMargin = 56;

    /// <summary>The content of the scroll view on this object.</summary>
    [Authored(Required = true)] private Grid _grid = null!;

    /// <summary>Units across that the tiles may take.</summary>
    [Authored] private float _width = 1312;

    /// <summary>The same between the hints.</summary>
    [Authored] private float _narrowWidth = 812;

    /// <summary>Units by which the tiles move down when there is nothing below them.</summary>
    [Authored] private float _lowOffset = 60;

    /// <summary>Units by which one row moves up between the hints, to stand on the table.</summary>
    [Authored] private float _narrowLift = 32;

    /// <summary>The same above two lines of small change, for which the tiles also get a little smaller.</summary>
    [Authored] private float _changeLift = 6;
    [Authored] private float _changeScale = 0.92f;

    /// <summary>The size of tiles in two rows, against their usual one.</summary>
    [Authored] private float _smallScale = 0.76f;

    private float _usualHeight;

    protected override void OnCreated() => _usualHeight = Rect.AnchoredPosition.Y;

    /// <summary>Whether so many tiles stand in one row above small change.</summary>
    public bool HasOneRowFor(int tiles) => tiles <= Fitting(_width, _changeScale);

    /// <param name="hasReason">A line above says what they are for. Two rows would cover it, so small ones in a single row come first.</param>
    public void Arrange(int tiles, bool isNarrow, bool isLow, bool hasChange, bool hasReason)
    {
        float room = isNarrow ? _narrowWidth : _width;
        var step = _grid.Cell + _grid.Gap;
        bool isOneRow = hasChange || tiles <= Fitting(room, 1);
        float scale = !isOneRow ? _smallScale : hasChange ? _changeScale : 1;
        isOneRow |= hasReason && tiles <= Fitting(room, scale);
        _grid.Columns = Math.Max(1, isOneRow ? tiles : Math.Min((tiles + 1) / 2, Fitting(room, scale)));
        Rect.LocalScale = new Vector3(scale, scale, 1);
        Rect.Size = new Vector2(room / scale, (isOneRow ? 1 : 2) * step.Y - _grid.Gap.Y + 2 * HighMargin);
        float lift = !isOneRow ? 0 : isNarrow ? _narrowLift : hasChange ? _changeLift : 0;
        Rect.AnchoredPosition = new Vector2(0, _usualHeight - (isLow && !hasChange ? _lowOffset : 0) + lift);
        _grid.Rect.AnchoredPosition = Vector2.Zero;
    }

    private int Fitting(float room, float scale) => (int)((room / scale - 2 * Margin + _grid.Gap.X) / (_grid.Cell.X + _grid.Gap.X));
}
