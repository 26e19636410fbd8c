using Engine.Rendering;
using Talvik.Loot;

namespace Talvik.Tooltips;

/// <summary>A bubble beside something on the screen.</summary>
public sealed class TooltipModel
{
    /// <summary>The rectangle that the tooltip points at, in pixels from the bottom left.</summary>
    public Area TargetScreenRect;
    public bool PointAtCenter;
    public string? Title;
    public string? Contents;
    public List<RewardItemPreviewModel> Rewards = [];
    public bool TapToClose;
    public Action? DismissClicked;
}
