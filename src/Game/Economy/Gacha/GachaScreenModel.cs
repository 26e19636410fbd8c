using Engine.Ui;

namespace Talvik.Gacha;

/// <summary>The locker hall.</summary>
public sealed class GachaScreenModel
{
    public string FreeGachaName = "";
    public Sprite? FreeGachaIcon;

    /// <summary>Icons of what the free locker can give, the rarest first.</summary>
    public List<Sprite> FreeGachaRewards = [];

    /// <summary>From this moment of the game's clock the free locker can be opened.</summary>
    public DateTime FreeGachaRechargeTime;
    public List<GachaContainerModel> Containers = [];
    public Action? DismissClicked;
    public Action? FreePull;
    public Action? FreePreview;
}
