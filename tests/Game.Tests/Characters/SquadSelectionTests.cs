using R3;
using Talvik.Roster;
using Talvik.Squad;

namespace Game.Tests.Characters;

public class SquadSelectionTests
{
    [Fact]
    public void Only_a_squad_that_is_confirmed_sets_out()
    {
        using var play = Play.Scene("hub");
        var squad = play.Service<SquadService>();
        var selection = play.Service<SquadSelectionService>();
        var before = squad.CurrentSquadCharacters.ToArray();
        EditSquadScreenModel? screen = null;
        int left = 0;
        using var watch = selection.ObserveEditSquadModel().Subscribe(model => screen = model);
        Assert.Null(screen);

        selection.ShowEditSquadScreen(() => left++);
        Assert.Equal([false, false, false, true, true], screen!.ActiveSquadPanels.Select(place => place.IsEmpty));
        Card("Odell").OnClicked!();
        Assert.Equal((false, true, 2),
            (Card("Odell").Selected, Card("Pim").Selected, screen.ActiveSquadPanels.Count(place => !place.IsEmpty)));
        screen.OnBackClicked!();
        Assert.Equal((null, 1), (screen, left));
        Assert.Equal(before, squad.CurrentSquadCharacters);

        selection.ShowEditSquadScreen(null);
        Card("Bruna").OnClicked!();
        Card("Bruna").OnClicked!(); // joins again, behind the others
        screen.OnConfirmClicked!();
        Assert.Equal([before[1], before[2], before[0]], squad.CurrentSquadCharacters);

        SquadMemberSelectionPanelModel Card(string name) => screen!.SquadPanels.Single(card => card.Character.Name == name);
    }

    [Theory]
    [InlineData("bruna", "odell", "pim")]
    [InlineData("rook", "vex", "corin", "kez")]
    [InlineData("dom", "juno", "tavi", "marlo", "pim")]
    public void A_balanced_squad_of_the_recommended_power_is_good_whatever_its_cliques(params string[] names)
    {
        using var play = Play.Scene("hub");
        var squad = names.Select(name => play.Asset<CharacterConfig>($"characters/{name}")).ToArray();
        var (rating, warning) = play.Service<CharacterDifficultyTierConfig>().GetSquadEfficiencyRating(squad, 500, 500, enemyTypes: []);
        Assert.Equal(("Fair", null), (rating.Label, warning));
    }
}
