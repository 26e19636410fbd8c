/*
 * Packs potions by clicking through the kit bag screen and checks what the tiles, the pockets and
 * the saved slots say afterwards. The first test leaves by either exit, and only confirming may
 * change what is packed after a restart. The second opens a potion's card and then empties the
 * shelf under the open screen.
 */
using Talvik.Potions;
using Talvik.Screens.Economy;

namespace Game.Tests.Economy;

public sealed class KitBagTests
{
    [Theory]
    [InlineData("kit-bag/stage/confirm", "potion-health")]
    [InlineData("kit-bag/back", null)]
    public void A_packed_potion_goes_along_only_when_confirmed(string exit, string? packed)
    {
        using var play = Play.Boot();
        int closed = 0;
        play.Hold(("potion-health", 5), ("potion-revive", 1));
        play.Service<PotionSelectionService>().ShowEditPotionScreen(() => closed++);
        play.For(0.5f);
        Assert.Equal("Empty", play.Ui.Read("bag/pockets"));

        var tiles = play.Ui.Find("album/potions").GetAllBelow<PotionSelectionPanelViewModel>();
        var health = tiles.Single(tile => tile.Model!.Name == "Health Potion");
        health.Button.Click();
        // The bag has no room for this second potion once the first is packed. Single also demands
        // that the album shows exactly two tiles.
        var oneTooMany = tiles.Single(tile => tile != health).Button;
        play.Frame();
        var rest = oneTooMany.Rect.Centre;
        oneTooMany.Click();
        play.For(0.1f);
        Assert.NotEqual(rest, oneTooMany.Rect.Centre); // it shakes its head
        Assert.Equal("x3", play.Ui.Read("bag/pockets"));
        // Packing took 3 of the 5 health potions, which leaves 2; the refused potion keeps its 1.
        Assert.Equal([(true, 2), (false, 1)],
            tiles.OrderBy(tile => tile != health).Select(tile => (tile.Model!.IsEquipped, tile.Model.Quantity)));

        // A click on the pocket unpacks it, and 2 + 3 = 5 are back on the shelf. The potion is
        // packed again below so that both exits start with a full pocket.
        play.Visit("pockets/pocket");
        Assert.Equal(5, health.Model!.Quantity);
        health.Button.Click();
        play.Visit(exit);
        Assert.Equal(1, closed);

        // The slots are read after a restart, so they show what was saved and not what the screen
        // last held.
        play.Restart();
        Assert.Equal(packed, play.Service<PotionsService>().PotionSlots[0].PotionItemDefinition?.Id);
    }

    [Fact]
    public void The_eye_opens_the_potions_card_and_an_empty_shelf_says_where_potions_come_from()
    {
        using var play = Play.Boot();
        play.Service<PotionSelectionService>().ShowEditPotionScreen(null);
        play.For(0.5f);
        play.Visit("owned-potion/view");
        Assert.Equal("Contains Ember x1 Dust x1", play.Ui.Read("label/contains"));
        Assert.Null(play.Ui.TryFind("potion-card/panel/new"));
        play.Visit("label/close");

        play.Hold(("potion-health", 0));
        Assert.StartsWith("No potions yet", play.Ui.Read("kit-bag/stage/album"));
    }
}
