/*
 * Builds the hub's figures before its scene opens, and checks that its rooms use them and are
 * ready without being built again.
 */
using Engine.Content;
using Engine.Figures;
using Engine.Figures.Store;
using Talvik.Host;

namespace Game.Tests.Startup;

public class FirstStartTests
{
    [Fact]
    public void The_courtyard_shows_the_rooms_that_were_built_ahead()
    {
        using var play = Play.Scene("hub", static game =>
        {
            var figures = game.Service<FigureStore>();
            FirstStart.BuildFigures(game.Assets.Get<Template>("scenes/hub"), figures);
            // Building may go on after BuildFigures has returned, and the scene must not open
            // before it is done.
            SpinWait.SpinUntil(() => !figures.IsBusy);
        }, FigureProfile.Plain);
        var rooms = play.Loop.Scenes.FindAll<Model>().FindAll(static model => model.IsRoom);
        Assert.NotEmpty(rooms);
        Assert.All(rooms, static room => Assert.True(room.Ready.IsCompleted, $"{room.Figure} is built once more"));
    }
}
