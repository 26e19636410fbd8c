using Talvik.Loot;

namespace Talvik.Tooltips;

/// <summary>What a tooltip says and when it closes.</summary>
public struct TooltipParams
{
    /// <summary>Texts that are empty are not shown.</summary>
    public string? Title;
    public string? Contents;

    /// <summary>Shown as pictures below the text.</summary>
    public List<LootTableDefinition.LootTableEntry>? Rewards;

    /// <summary>Points at the middle of its target, not at its edge.</summary>
    public bool PointAtCenter;

    /// <summary>A tap beside it closes it.</summary>
    public bool TapToClose;
    public bool HasCloseTimer;

    /// <summary>Seconds after which the tooltip closes by itself.</summary>
    public float CloseTimer;
}
