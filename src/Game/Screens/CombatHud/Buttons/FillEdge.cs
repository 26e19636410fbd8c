using Engine.Content;
using Engine.Ui;

namespace Talvik.Screens.CombatHud;

/// <summary>A line across a rounded picture, where its fill from above ends.</summary>
public sealed class FillEdge : UiBehaviour
{
    [Authored(Required = true)] private Image _filled = null!;
    [Authored(Required = true)] private Image _line = null!;

    /// <summary>Radius of the picture's corners, into which the line must not run.</summary>
    [Authored] private float _corner;

    protected override void OnLateFrame()
    {
        float fill = _filled.FillAmount, height = _filled.Rect.Height;
        _line.Enabled = fill is > 0 and < 1;
        if (!_line.Enabled) return;
        float intoCorner = MathF.Max(0, _corner - MathF.Min(fill, 1 - fill) * height);
        float inset = _corner - MathF.Sqrt(_corner * _corner - intoCorner * intoCorner);
        Rect.AnchorMin = new Vector2(0, 1 - fill);
        Rect.AnchorMax = new Vector2(1, 1 - fill);
        Rect.SizeDelta = new Vector2(-2 * inset, Rect.SizeDelta.Y);
    }
}
