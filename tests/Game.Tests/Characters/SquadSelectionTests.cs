/*
 * Checks how a squad is put together, rated against a realm and advised on exchanges.
 * SquadSelectionService holds a draft that the edit screen changes through clicks, and
 * SquadService holds the squad in force, which the draft replaces on confirmation. The rating
 * tests take characters and realms from the game's assets and compare ratings, warnings and
 * proposed swaps. Many expected values therefore rest on those assets, and a change of balance can
 * break them without a change of code.
 */
using Game.Tests.Economy;
using R3;
using Talvik.Generation;
using Talvik.Roster;
using Talvik.Squad;
using Talvik.Worlds;

namespace Game.Tests.Characters;

public class SquadSelectionTests
{
    [Fact]
    public void Only_a_squad_that_is_confirmed_sets_out()
    {
        using var play = Play.Scene("hub");
        var squad = play.Service<SquadService>();
        var selection = play.Service<SquadSelectionService>();
        // A copy, so that later changes to the squad cannot alter what it is compared with.
        var before = squad.CurrentSquadCharacters.ToArray();
        EditSquadScreenModel? screen = null;
        int left = 0;
        using var watch = selection.ObserveEditSquadModel().Subscribe(model => screen = model);
        Assert.Null(screen);

        selection.ShowEditSquadScreen(() => left++);
        // Three heroes fill the first of five places; empty ones are still listed.
        Assert.Equal([false, false, false, true, true], screen!.ActiveSquadPanels.Select(place => place.IsEmpty));
        // A click on a chosen hero takes him out, which leaves two.
        Card("Odell").OnClicked!();
        Assert.Equal((false, true, 2),
            (Card("Odell").Selected, Card("Pim").Selected, screen.ActiveSquadPanels.Count(place => !place.IsEmpty)));
        Assert.Equal(2, selection.ChosenSquad.Count); // as her own page says
        // Going back throws the draft away, closes the screen by publishing null and runs the
        // callback given at opening once.
        screen.OnBackClicked!();
        Assert.Equal((null, 1), (screen, left));
        Assert.Equal(before, selection.ChosenSquad);
        Assert.Equal(before, squad.CurrentSquadCharacters);

        selection.ShowEditSquadScreen(null);
        Card("Bruna").OnClicked!();
        Card("Bruna").OnClicked!(); // joins again, on her own seat
        Assert.Equal(Card("Bruna").Character.Icon, screen.ActiveSquadPanels[0].CharacterMiniModel.Icon);
        // Leaving and rejoining cancel out, so confirming must leave the squad in its former
        // order.
        screen.OnConfirmClicked!();
        Assert.Equal(before, squad.CurrentSquadCharacters);

        // Looks into the latest model on each call, because a click may publish a new one.
        SquadMemberSelectionPanelModel Card(string name) => screen!.SquadPanels.Single(card => card.Character.Name == name);
    }

    /// <summary>
    /// Newcomers fill the vacated places from the front: without bruna and pim, tavi gets the
    /// second place and marlo the fourth. In the last case both heroes return in reverse order, yet
    /// each lands on the old place.
    /// </summary>
    [Theory]
    [InlineData("marlo bruna odell pim kez", "rook", "marlo")]
    [InlineData("rook tavi odell marlo kez", "bruna pim", "tavi marlo")]
    [InlineData("rook bruna odell marlo tavi", "pim kez", "marlo tavi")]
    [InlineData("rook bruna odell pim kez", "bruna rook", "rook bruna")]
    public void Heroes_keep_their_keys_when_others_come_and_go(string expected, string leave, string come)
    {
        using var play = Play.Scene("hub");
        List<CharacterConfig> Heroes(string names) => [.. names.Split(' ').Select(name => play.Asset<CharacterConfig>($"characters/{name}"))];
        foreach (var hero in Heroes("rook bruna odell pim kez marlo tavi")) play.Service<CharacterService>().FreeUnlockCharacter(hero);
        var squad = play.Service<SquadService>();
        squad.SetSquadCharacters(Heroes("rook bruna odell pim kez"), updateSave: false);
        EditSquadScreenModel? screen = null;
        using var watch = play.Service<SquadSelectionService>().ObserveEditSquadModel().Subscribe(model => screen = model);
        play.Service<SquadSelectionService>().ShowEditSquadScreen(null);
        // Those who leave are clicked before those who come, so that the full squad of five has
        // room again.
        foreach (var hero in Heroes($"{leave} {come}")) screen!.SquadPanels.Single(card => card.Character.Name == hero.Name).OnClicked!();
        screen!.OnConfirmClicked!();
        play.Service<LevelEntryService>().StoreSortedSquad(); // as whoever sets out does
        Assert.Equal(Heroes(expected), squad.CurrentSquadCharacters);
    }

    [Fact]
    public void Of_heroes_on_one_level_the_one_who_is_strong_here_calls_for_an_upgrade()
    {
        using var play = Play.Services();
        // Enough for an upgrade of any of the three, so that the choice depends on the foes and
        // not on the purse.
        play.Hold(("coin", 5000), ("level-notes", 50));
        var heroes = play.Service<CharacterService>();
        var squad = ((string[])["bruna", "odell", "pim"]).Select(name => play.Asset<CharacterConfig>($"characters/{name}")).ToList();
        var cliques = ((string[])["athletes", "musicians", "nerds", "rebels"])
            .Select(name => play.Asset<ElementalType>($"elements/{name}"));
        foreach (var hero in squad) heroes.FreeUnlockCharacter(hero);
        foreach (var member in squad)
        {
            // First throws if nothing matches, so every hero here needs one clique to hit harder
            // and one to hit more weakly.
            var prey = cliques.First(clique => member.StatsConfig!.Type!.GetModifierAgainst([clique]) > 1);
            Assert.Equal(member, heroes.FindWhoCanGrow(squad, new FoeCliques([prey], prey)));
            var hunter = cliques.First(clique => member.StatsConfig!.Type!.GetModifierAgainst([clique]) < 1);
            // The hero could pay for the level, but against a clique that resists these hits no
            // upgrade is advised, even with nobody else to choose from.
            Assert.Null(heroes.FindWhoCanGrow([member], new FoeCliques([hunter], hunter)));
        }
    }

    /// <summary>
    /// The first five names form the squad and later ones are the alternatives. In the third row
    /// corin is also free, but odell is proposed, since he fills the missing role.
    /// </summary>
    [Theory]
    [InlineData(null, "rook", "tavi", "bruna", "odell", "pim")] // nobody else is there to take a tank's place
    [InlineData("kez", "rook", "tavi", "bruna", "odell", "pim", "kez")]
    [InlineData("odell", "rook", "tavi", "bruna", "pim", "kez", "corin", "odell")] // they have no healer
    [InlineData(null, "rook", "tavi", "odell", "pim", "kez", "bruna")] // nothing to mend: all are equally grown, and no clique matters
    public void Too_many_of_one_role_are_named_only_with_somebody_to_take_along_instead(string? instead, params string[] names)
    {
        using var play = Play.Scene("hub");
        var heroes = names.Select(name => play.Asset<CharacterConfig>($"characters/{name}")).ToList();
        foreach (var hero in heroes) play.Service<CharacterService>().FreeUnlockCharacter(hero);
        var rating = Rate(maxPartySize: 5);
        // The warning and the swap go together: where no exchange is possible, the crowded role is
        // not mentioned either.
        Assert.Equal((instead, instead == null), (rating.Swap?.Comes.Id, rating.RoleWarning == null));
        // The same five heroes in a party of six could simply take somebody along, so nobody has
        // to leave.
        Assert.Null(Rate(maxPartySize: 6).Swap); // there is an empty seat

        SquadRatingModel Rate(int maxPartySize) =>
            play.Service<SquadSelectionService>().Rate(heroes.GetRange(0, 5), power: 500, realm: null, maxPartySize);
    }

    [Theory]
    [InlineData("kez", 9, null)] // she would break shields, but costs power
    [InlineData("kez", 10, "Kez breaks shields")]
    [InlineData("marlo", 5, null)]
    [InlineData("marlo", 10, "Marlo hits harder here")]
    public void Nobody_is_advised_to_an_exchange_that_costs_power(string comes, int level, string? reason)
    {
        using var play = Play.Scene("hub");
        string[] squad = comes == "kez" ? ["rook", "tavi", "bruna", "odell", "pim"] : ["rook", "bruna", "odell", "kez", "pim"];
        var heroes = squad.Append(comes).Select(name => play.Asset<CharacterConfig>($"characters/{name}")).ToList();
        foreach (var hero in heroes) play.Service<CharacterService>().FreeUnlockCharacter(hero);
        // The squad is raised by ten levels and the newcomer by the number under test. For kez, 9
        // is too few and 10 enough, so being a single level behind already rules the exchange out.
        foreach (var hero in heroes) play.Service<CharacterService>().DebugModifyCharacterLevel(hero, delta: hero.Id == comes ? level : 10);
        var realm = play.Asset<DungeonInstanceDefinition>("realms/wild-desert");
        Assert.Equal(reason, play.Service<SquadSelectionService>()
            .Rate(heroes.GetRange(0, 5), power: 500, realm, maxPartySize: 5).Swap?.Reason);
    }

    [Fact]
    public void A_proposed_exchange_says_why_and_a_click_makes_it()
    {
        using var play = Play.Boot();
        var squad = play.Service<SquadService>();
        foreach (string name in (string[])["rook", "tavi", "kez"]) play.Service<CharacterService>().FreeUnlockCharacter(play.Student(name));
        // Kez is unlocked but left out, so there is somebody to propose for the haunted house.
        squad.SetSquadCharacters([.. ((string[])["rook", "tavi", "bruna", "odell", "pim"]).Select(play.Student)], updateSave: true);
        play.Visit("tabs/realms", settle: 3);
        play.Visit("pages/haunted-house/card", settle: 1);
        Assert.Equal("Kez breaks shields", play.Ui.Read("rating/swap/reason"));
        Assert.Null(play.Ui.TryFind("rating/warning"));
        Assert.Empty(play.Ui.ProofreadAtAllSizes());
        play.Visit("squad/edit", settle: 1);
        Assert.Equal("Kez breaks shields", play.Ui.Read("rating/swap/reason"));
        Assert.Empty(play.Ui.ProofreadAtAllSizes());
        // On the edit page the click changes the draft, which is why the proposal disappears while
        // the squad in force stays as it was.
        play.Visit("rating/swap");
        Assert.Null(play.Ui.TryFind("rating/swap"));
        Assert.DoesNotContain(play.Student("kez"), squad.CurrentSquadCharacters); // not before it is confirmed
        // Going back drops the draft, and the proposal returns on the realm's page. There the same
        // click changes the squad at once, with no confirmation.
        play.Visit("squad/back", settle: 1);
        play.Visit("rating/swap");
        Assert.Null(play.Ui.TryFind("rating/swap"));
        // After the restart the service is asked for again, so the squad compared is the one that
        // was saved.
        play.Restart();
        Assert.Contains(play.Student("kez"), play.Service<SquadService>().CurrentSquadCharacters);
    }

    /// <summary>
    /// Foes have 1000 power and the squad that plus the lead. A lead of 500 is Easy and 499 Fair; 1
    /// is still Fair and 0 Hard. Without a healer the word drops one step, so 500 becomes Fair and
    /// 499 Hard; without somebody in front, 400 falls from Fair to Deadly.
    /// </summary>
    [Theory]
    [InlineData("Easy", 500, "bruna", "odell", "pim")]
    [InlineData("Fair", 499, "bruna", "odell", "pim")]
    [InlineData("Fair", 1, "bruna", "odell", "pim")]
    [InlineData("Hard", 0, "bruna", "odell", "pim")]
    [InlineData("Hard", -300, "bruna", "pim", "corin", "hollis", "vex")] // foes are as weak then
    [InlineData("Fair", 500, "bruna", "pim")] // nobody heals
    [InlineData("Hard", 499, "bruna", "pim")]
    [InlineData("Deadly", 400, "pim", "corin", "kez", "hollis", "vex")] // nobody stands in front
    public void A_realm_is_rated_by_the_squad_s_lead_in_power_unless_a_role_is_missing(string expected, int lead, params string[] names)
    {
        using var play = Play.Scene("hub");
        var squad = names.Select(name => play.Asset<CharacterConfig>($"characters/{name}")).ToArray();
        var config = play.Service<CharacterDifficultyTierConfig>();
        Assert.Equal(expected, config.GetSquadEfficiencyRating(squad, 1000 + lead, 1000, FoeCliques.None).Rating.Label);
        // The plain tier knows nothing of roles, so the two words can be compared only for a
        // complete squad. The minimum lowers the foes to a weaker squad: at a lead of -300, it is
        // 700 against 700.
        if (config.GetMissingRole(squad) == null) // then a fight between the same powers has the same word
            Assert.Equal(expected, config.GetDifficultyTier(1000 + lead, Math.Min(1000 + lead, 1000)).TierName);
    }

    [Theory]
    [InlineData("haunted-house", 440, "bruna", "pim", "odell", "kez")] // with a friend from the first locker
    [InlineData("haunted-house", 480, "bruna", "pim", "odell", "kez")] // and a rank
    [InlineData("crypt", 990, "bruna", "pim", "odell", "rook", "tavi")]
    [InlineData("frozen-mountain", 1130, "bruna", "pim", "odell", "rook", "tavi")]
    [InlineData("wild-desert", 1430, "bruna", "pim", "odell", "rook", "tavi")]
    public void A_level_that_is_bought_takes_the_squad_ahead_of_foes_who_stay_as_they_are(string realm, int power, params string[] names)
    {
        using var play = Play.Scene("hub");
        var squad = names.Select(name => play.Asset<CharacterConfig>($"characters/{name}")).ToArray();
        // Ten more power stands for the bought level. The foes must not grow along with it.
        var (before, after) = (Rate(power), Rate(power + 10));
        Assert.Equal(("Fair", "Fair", before.FoesPowerLevel), (before.Rating, after.Rating, after.FoesPowerLevel));
        // The word stays Fair on both sides, so the gain has to show as progress within the
        // current step.
        Assert.True(after.Steps.Find(static step => step.IsCurrent)!.Reached > before.Steps.Find(static step => step.IsCurrent)!.Reached);

        SquadRatingModel Rate(int now) =>
            new(squad, now, play.Asset<DungeonInstanceDefinition>($"realms/{realm}"), play.Service<CharacterDifficultyTierConfig>());
    }

    [Fact]
    public void A_squad_is_told_the_very_power_that_makes_a_realm_easier()
    {
        using var play = Play.Scene("hub");
        var crypt = play.Asset<DungeonInstanceDefinition>("realms/crypt");
        CharacterConfig[] squad =
            [.. ((string[])["rook", "kez", "pim", "odell"]).Select(name => play.Asset<CharacterConfig>($"characters/{name}"))];
        int better = 0;
        // Climbs from one announced threshold to the next until no better rating is left. One
        // power below the threshold the old rating must still hold, and exactly on it the promised
        // one.
        for (var now = Rate(power: 500); now.NextRating != null; now = Rate(now.NextPowerLevel), better++)
            Assert.Equal((now.Rating, now.NextRating), (Rate(now.NextPowerLevel - 1).Rating, Rate(now.NextPowerLevel).Rating));
        // Without a single step the loop would have checked nothing, and the test would pass for
        // no reason.
        Assert.NotEqual(0, better);

        SquadRatingModel Rate(int power) => new(squad, power, crypt, play.Service<CharacterDifficultyTierConfig>());
    }
}
