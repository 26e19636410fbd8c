/*
 * Checks that the chosen game speed reaches GameTime.Scale only during a fight with somebody
 * alive, and that a saved speed can't stop the game. The first test follows one fight from loading
 * to the hero's revival, and each step relies on the state the last one left.
 */
using Engine.Loop;
using Talvik.Common.Services;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Settings;
using Talvik.Time;

namespace Game.Tests.App;

public class CombatTimeScaleTests
{
    [Fact]
    public void The_chosen_speed_holds_in_fights_while_anybody_lives()
    {
        using var fight = new Skirmish();
        var (time, encounters) = (fight.Get<TimeService>(), fight.Get<EncounterService>());
        ((IInitializable)time).Initialize();
        using var settings = new SettingsService(new Silence().Mixer, "", "", "");
        using (new CombatTimeScaleService(settings, encounters, fight.Get<IPartyService>(), time))
        {
            settings.SetGameSpeed(2);
            // A party and a chosen speed are not enough: the scale stays at 1 until the encounter
            // has loaded.
            var hero = fight.Party(mana: 0, [Make.Ability()]).Members[0].Stats;
            Assert.Equal(1, GameTime.Scale);

            encounters.SetEncounterLoadingComplete();
            Assert.Equal(2, GameTime.Scale);
            settings.SetGameSpeedOverride(3);
            Assert.Equal(3, GameTime.Scale);
            settings.SetGameSpeedOverride(null);

            // A pause wins over the chosen speed, and resuming goes back to 2, not to 1.
            time.PauseGame();
            Assert.Equal(0, GameTime.Scale);
            time.ResumeGame();
            Assert.Equal(2, GameTime.Scale);

            // The only member dies, so nobody is left to keep the speed up.
            hero.ModifyHealth(new HealthChangedSource(null, -1000));
            Assert.Equal(1, GameTime.Scale);
            hero.ModifyHealth(new HealthChangedSource(null, 1) { Resurrect = true });
            Assert.Equal(2, GameTime.Scale);
        }
        // Disposing the service gives the normal speed back.
        Assert.Equal(1, GameTime.Scale);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    public void No_save_makes_fights_stand_still(float saved)
    {
        using var play = Play.Services(save: $$$"""{"enabled":true,"version":1,"settings":{"gameSpeed":{{{saved}}}}}""");
        Assert.Equal(1, play.Service<SettingsService>().ObserveGameSpeed().Now());
    }
}
