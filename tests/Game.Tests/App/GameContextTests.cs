/*
 * Checks that the context added last is the current one, while the data come from the last context
 * that has any.
 */
using R3;
using Talvik.GameContexts;

namespace Game.Tests.App;

public class GameContextTests
{
    [Fact]
    public void The_last_place_counts_and_the_last_with_data_gives_them()
    {
        var service = new GameContextService();
        var (hub, fight) = (new GameContextData(), new GameContextData { SceneType = SceneType.Combat });
        Place college = new("college", hub), curtain = new("curtain", null), room = new("room", fight);
        var told = new List<GameContextData?>();
        service.ObserveCurrentData.Subscribe(told.Add);

        service.AddContext(college);
        service.AddContext(curtain);
        // The curtain has no data, so those of the college below it still count.
        Assert.Equal((curtain, hub), (service.CurrentContext, service.GetLatestData()));
        service.RemoveContext(college);
        service.AddContext(room);
        service.RemoveContext(curtain);
        Assert.Equal((room, fight), (service.CurrentContext, service.GetLatestData()));
        // Null comes on subscribing and again when the college goes and only the curtain is left.
        // Adding or removing the curtain changes no data and tells nobody.
        Assert.Equal([null, hub, null, fight], told);
    }

    private sealed record Place(string Name, GameContextData? ContextData) : IGameContext
    {
        public void ProcessMessage(GameContextMessage message)
        {
        }
    }
}
