/*
 * Gives one card first an unlocked hero and then the same hero in the default state, and checks
 * that the second model takes away what the first had put there.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Roster;
using Talvik.Screens.Widgets;

namespace Game.Tests.Screens;

public class CharacterCardTests
{
    [Fact]
    public void A_hero_who_is_not_found_yet_is_a_shape_without_a_name()
    {
        using var play = Play.Scene("hub");
        var tavi = play.Asset<CharacterConfig>("characters/tavi");
        var card = play.Asset<Template>("widgets/character-card").Root.Copy(play.Ui.Find("screen"))
            .Get<CharacterPanelViewModel>()!;

        // Rank and Level count from zero: level 11 reads as 12, and rank 2 gives three pips.
        card.Model = new CharacterPanelModel(tavi, new CharacterState { Unlocked = true, Rank = 2, Level = 11 }, canUpgrade: true);
        Assert.Equal("Tavi 12", play.Ui.Read("character-card"));
        Assert.Equal(3, play.Ui.Find("character-card/stars").GetAllBelow<RankPipViewModel>().Count);
        Assert.NotNull(play.Ui.TryFind("character-card/grows"));

        card.Model = new CharacterPanelModel(tavi, CharacterState.Default, canUpgrade: true);
        Assert.Equal("", play.Ui.Read("character-card"));
        Assert.Equal(Colour.Black, play.Ui.Get<Image>("character-card/bust").Colour);
        // The first model did show "grows", so its absence here is the work of the second.
        foreach (string part in (string[])["element", "role", "level", "stars", "grows"])
            Assert.Null(play.Ui.TryFind($"character-card/{part}"));
    }
}
