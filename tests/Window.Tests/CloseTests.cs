using Engine.Rendering;

namespace Window.Tests;

[Collection(nameof(OwnWindow))]
public sealed class CloseTests(WindowFixture screen) : IClassFixture<WindowFixture>
{
    [Fact]
    public void One_request_closes_a_window_that_has_time_to_spare()
    {
        Assert.True(screen.On(static window => window.IsOpen));
        using var desk = new Desk(WindowFixture.Title);
        desk.AskToClose();
        Assert.False(screen.On(static window =>
        {
            window.FrameRate = 10; // while it waits it may poll many times, and only the first one hears of the request
            window.Show(new DrawList());
            window.ReadInput();
            return window.IsOpen;
        }));
    }
}
