/*
 * Changes counters in one game, restarts it and reads them from the service of the new one, so the
 * values must have come through the save.
 */
using R3;
using Talvik.Counters;
using Talvik.Roster;

namespace Game.Tests.Economy;

public class ValueTrackerTests
{
    [Fact]
    public void Counters_ignore_blanks_count_a_squad_by_its_elements_and_outlive_the_game()
    {
        using var play = Play.Boot();
        var counters = play.Service<ValueTrackerService>();
        counters.UpdateValue("usePotionHealth Potion", 3);
        // This key has to meet the one above once its blank is dropped: 3 - 5 gives the -2
        // expected below.
        counters.UpdateValue(TrackerKeyConstants.UseHealthPotion, -5);
        counters.TrackSquadTypes("bruna pim juno".Split().Select(name => play.Asset<CharacterConfig>("characters/" + name)));

        play.Restart();

        string[] keys = ["usePotionHealthPotion", "completeRealmWith1Athletes", "completeRealmWith2Athletes", "completeRealmWith1Nerds",
            "completeRealmWith2Nerds"];
        var values = new List<int>();
        foreach (string key in keys) play.Service<ValueTrackerService>().ObserveValue(key).Subscribe(values.Add).Dispose();
        // Two athletes count for the keys of one and of two; a single nerd leaves the key of two
        // at 0.
        Assert.Equal([-2, 1, 1, 1, 0], values);
    }
}
