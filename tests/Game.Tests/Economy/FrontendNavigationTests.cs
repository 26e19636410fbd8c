/*
 * Follows the shop tab through its models as the player's level and the shop's switch change, and
 * checks where a click on it leads.
 */
using R3;
using Talvik.Hub;
using Talvik.Player;
using Talvik.Tutorials;
using Talvik.UI;

namespace Game.Tests.Economy;

public class FrontendNavigationTests
{
    [Fact]
    public void The_shop_tab_opens_with_its_level_and_leads_nowhere_while_the_shop_is_off()
    {
        using var play = Play.Scene("hub");
        var navigation = play.Service<FrontendNavigationService>();
        FrontendTabModel tab = null!;
        bool apologises = false;
        // Each new model replaces the last in this variable, so the assertions below read the
        // tab's latest state and not the one first received.
        using var tabs = navigation.ObserveTabModel(FrontEndScreenType.Shop).Subscribe(model => tab = model);
        using var popups = play.Service<FtueService>().ObserveEndGamePopupModel().Subscribe(popup => apologises = popup != null);

        play.Service<IPlayerService>().DebugModifyPlayerLevel(tab.UnlockLevel - 1);
        Assert.True(tab.Locked);
        play.Service<IPlayerService>().DebugModifyPlayerLevel(1);
        Assert.False(tab.Locked);

        navigation.SetShopEnabled(false);
        tab.OnClicked!();
        // With the shop off, the click leaves the hub active and brings up the popup instead.
        Assert.Equal((FrontEndScreenType.Hub, true), (navigation.ActiveScreen, apologises));
        navigation.SetShopEnabled(true);
        tab.OnClicked!();
        Assert.True(tab.Active);
    }
}
