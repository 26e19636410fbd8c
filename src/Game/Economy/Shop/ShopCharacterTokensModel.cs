using Talvik.Roster;

namespace Talvik.Shop;

/// <summary>Tokens among the contents of an offer, shown as their hero.</summary>
public sealed class ShopCharacterTokensModel
{
    public CharacterPanelModel? PanelModel;
}
