/*
 * Boots the game for each test and plays the tower's trial floors through its services and its
 * screen. The first test goes from the stage screen into a fight, fells one side and reads the
 * floor number back at the hub. The other two call StartTrial directly and check what must stay
 * away in the tower: a report to the dungeon service when a floor is given up, and a bark that
 * waits for an encounter to start. Nothing is shared between the tests, since each disposes its
 * own Play.
 */
using Engine.Input;
using R3;
using Talvik.Barks;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Inventory;
using Talvik.Parties;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Screens.Realms;
using Talvik.Time;
using Talvik.TowerTrials;

namespace Game.Tests.Dungeon;

public class TowerTests
{
    [Theory]
    [InlineData(true, "2")]
    [InlineData(false, "1")]
    public void A_won_floor_leads_to_the_next_and_a_lost_one_offers_no_revive(bool wins, string nextFloor)
    {
        using var play = Play.Boot();
        play.Service<TowerTrialsService>().ShowTowerTrialsScreen(true);
        play.For(1);
        // The word and the number of foes are read before the click on start, so that the fight
        // can be held against what the screen had announced.
        string word = play.Ui.Read("tower/stage/power/word");
        int announced = play.Ui.Find("tower/stage").GetAllBelow<EnemyPanelViewModel>().Count;
        play.Ui.Click("tower/stage/start");
        var combat = play.Service<CombatService>();
        play.WaitFor(() => combat.ActiveEnemies.Length > 0);
        Assert.Equal(announced, combat.ActiveEnemies.Length);
        var floor = play.Service<EncounterService>().CurrentEncounterValue!;
        Assert.Equal("Floor 1", floor.LevelDisplayName);
        Assert.Equal(word, play.Service<CharacterDifficultyTierConfig>()
            .GetDifficultyTier(play.Service<IPartyService>().PlayerStrength, floor.ThreatLevel).TierName);

        var losers = wins
            ? combat.ActiveEnemies
            : play.Party().Members.Select(static hero => hero.Stats);
        foreach (var loser in losers) loser.Fell();
        // The condition itself lets a second pass at each try, so the absence of a revive offer is
        // checked all the way home and not just at the end.
        play.Until(() =>
        {
            Assert.Null(play.Ui.TryFind("revive"));
            play.For(1);
            if (play.Ui.TryFind("continue") != null) play.Press(ControlPaths.Escape);
            return play.Place.Name == "scenes/hub";
        }, seconds: 90);
        play.For(2);
        Assert.Equal(nextFloor, play.Ui.Read("tower/stage/clock/number"));
    }

    [Fact]
    public void A_floor_starts_once_with_the_packed_potion_and_giving_it_up_is_no_defeat_in_a_realm()
    {
        using var play = Play.Boot();
        var potion = play.Asset<PotionItemDefinition>("items/potion-health");
        var potions = play.Service<PotionsService>();
        potions.SetPotions([potion], triggerSave: false);
        List<DungeonProgress> reported = [];
        // Subscribed before the floor starts, so that the empty list at the end speaks for the
        // whole trial.
        using var watching = play.Service<DungeonService>().OnDungeonUpdated.Subscribe(update => reported.Add(update.Progress));

        play.Service<TowerTrialsService>().StartTrial();
        play.Service<TowerTrialsService>().StartTrial(); // a second click
        Assert.True(potions.GetSlotForPotion(potion)!.Charges > 0);

        play.WaitFor(() => play.Foes().Length > 0);
        play.Service<PauseService>().ShowPauseScreen();
        play.Service<PauseService>().ObservePauseModel().Now()!.QuitClicked!();
        play.WaitFor(() => play.Place.Name == "scenes/hub");
        Assert.Empty(reported);
    }

    [Fact]
    public void Nobody_says_in_the_tower_what_belongs_to_the_last_realm()
    {
        using var play = Play.Boot();
        var line = new BarkDefinition().With("triggers", new List<IBarkTrigger> { new EncounterStartedTrigger() });
        play.Service<BarkService>().RegisterBarkBank([line]);
        play.Service<TowerTrialsService>().StartTrial();
        Assert.Empty(play.Service<BarkService>().ActiveBarks);
    }
}
