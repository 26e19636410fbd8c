/*
 * Plays the room test scene through one full round: the foes appear and fall, the scene loads
 * again, and new foes come. Members fetches the party anew each time, because the reload replaces
 * the characters.
 */
using R3;
using Talvik.Analytics;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Scenes;

namespace Game.Tests.DebugTools;

public class RoomTestSceneTests
{
    [Fact]
    public void The_room_is_fought_through_and_begins_again_with_the_fallen_back_on_their_feet()
    {
        using var play = Play.Scene("room");
        var (first, combat) = (play.Place, play.Service<CombatService>());
        play.Service<AnalyticsService>().Initialise();
        Assert.NotEqual("Unknown", play.Ui.Read("camera-name/text"));
        play.Ui.Click("camera-name/toggle");
        Assert.Equal("Show Debug", play.Ui.Read("camera-name"));

        play.Until(() => combat.AliveEnemies.Any(), seconds: 20);
        // One hero falls too, so that full health after the reload proves something.
        Members(play)[0].Stats.Fell();
        foreach (var foe in combat.AllEnemies) foe.Fell();
        // Fells foes of later waves five frames after they are added. It is disposed of once
        // loading begins, so that the foes of the new round stay alive for the last check.
        using var laterWaves = combat.ObserveAddedActiveEnemy.DelayFrame(5).Subscribe(foe => foe.Fell());
        var scenes = play.Service<SceneLoaderService>();
        play.Until(() => scenes.IsLoading, seconds: 60);
        laterWaves.Dispose();
        play.WaitFor(() => !scenes.IsLoading);
        play.For(1);

        Assert.NotSame(first, play.Place);
        Assert.All(Members(play), hero => Assert.Equal(hero.Stats.GetMaxHealth(), hero.Stats.Health));
        play.Until(() => combat.AliveEnemies.Any(), seconds: 20);
    }

    private static Character[] Members(Play play) => play.Party().Members;
}
