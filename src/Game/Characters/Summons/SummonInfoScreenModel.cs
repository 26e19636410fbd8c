using Engine.Ui;

namespace Talvik.Summons;

/// <summary>The screen about one summon.</summary>
public sealed class SummonInfoScreenModel
{
    public required CommonSummonInfoModel CommonInfoModel;
    public bool CanEquip;

    /// <summary>There are other summons to step to.</summary>
    public bool CanNavigate;
    public bool Equipped;
    public bool Locked;
    public Action? DismissClicked;

    /// <summary>Is given the clicked button, at which a locked summon shows how it is found.</summary>
    public Action<UiRect>? EquipClicked;

    /// <summary>The summon that would have to stay at home, and what puts this one in its place; none while the seat is free.</summary>
    public SummonSwapModel? Swap;
    public Action? NextClicked;
    public Action? PrevClicked;
}
