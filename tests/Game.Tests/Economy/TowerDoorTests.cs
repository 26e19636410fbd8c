/*
 * Boots a game from a save with the tower unlocked, clicks the tower in the world and looks for
 * the start button of its stage.
 */
using Talvik.Hub;

namespace Game.Tests.Economy;

public sealed class TowerDoorTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_click_on_the_unlocked_tower_opens_its_stairs_unless_a_tester_has_shut_it(bool shut)
    {
        using var play = Play.Boot(save: """
            { "version": 1, "enabled": true, "player": { "level": 9 }, "hub": { "unlockedBuildings": ["TowerTrials"] } }
            """);
        if (shut) play.Service<HubService>().DebugSetTowerTrialsEnabled(false);
        play.For(1);
        play.ClickWorld(play.Find("clock-tower").Transform.Position + new Vector3(0, 2, 0));
        play.For(0.5f);
        // The button has to be missing exactly when the tower was shut, so one comparison serves
        // both cases.
        Assert.Equal(shut, play.Ui.TryFind("tower/stage/start") == null);
    }
}
