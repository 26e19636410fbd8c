/*
 * Checks who holds a loaded asset or scene and when it is let go. Counting can't be seen from
 * outside, so two of the tests listen to the log and compare its lines. Play.Finish runs the game
 * until a load has completed.
 */
using Engine.Content;
using Engine.Diagnostics;
using Talvik.Delivery;

namespace Game.Tests.Platform;

public class AssetDeliveryTests
{
    [Fact]
    public void A_load_as_the_wrong_type_leaves_the_asset_held()
    {
        using var play = Play.Scene("hub");
        var (delivery, coin) = (play.Service<AssetDeliveryService>(), new ContentReference("items/coin"));
        // This first load is the hold that the failed one must not disturb. It comes before the
        // listener is attached, so only the second load is heard.
        play.Finish(delivery.LoadAssetAsync<Asset>(coin));
        var said = new List<string>();
        Action<LogEntry> note = entry => said.Add(entry.Text);
        Log.Written += note;
        Assert.Throws<InvalidCastException>(() => play.Finish(delivery.LoadAssetAsync<Template>(coin)));
        // The log is shared by the whole process, so a listener left on it would go on hearing
        // other tests.
        Log.Written -= note;
        Assert.DoesNotContain("Unloading asset", said);
    }

    [Fact]
    public void What_several_need_is_loaded_once_and_kept_until_the_last_lets_it_go()
    {
        using var play = Play.Scene("hub");
        var step = new ContentReference("items/coin");
        // A second service made from the same container stands for another part of the game that
        // needs the same asset.
        var (first, second) = (play.Service<AssetDeliveryService>(), play.Place.Container.Create<AssetDeliveryService>());
        var said = new List<string>();
        Action<LogEntry> note = entry => said.Add(entry.Text);
        Log.Written += note;

        var loaded = play.Finish(
            Task.WhenAll(first.LoadAssetAsync<Asset>(step), first.LoadAssetAsync<Asset>(step), second.LoadAssetAsync<Asset>(step)));
        // All three loads have to yield one and the same object.
        var coin = Assert.Single(loaded.Distinct())!;
        first.ReleaseAsset(coin);
        second.ReleaseAsset(coin);
        first.ReleaseAsset(coin);
        Log.Written -= note;

        // Each service counts as one holder however often it loads: three loads raise the count to
        // 2. The two releases bring it to 0 and unload the asset, and the third finds nothing left
        // to release.
        Assert.Equal(["items/coin 1", "items/coin 2", "items/coin 1", "items/coin 0", "Unloading asset",
            "Trying to release unknown asset items/coin"], said);
        // The release too many was made on purpose, so what it left among the problems is dropped.
        play.Problems.Clear();
    }

    [Fact]
    public void Rooms_come_and_go_beside_the_place_where_the_player_is()
    {
        using var play = Play.Scene("hub");
        var delivery = play.Service<AssetDeliveryService>();
        // The second round shows that a scene can be loaded again after it was unloaded.
        for (int i = 0; i < 2; i++)
        {
            var room = play.Finish(delivery.LoadSceneAsync(new ContentReference("scenes/tests/figure"),
                AssetDeliveryService.LoadSceneMode.Additive, AssetDeliveryService.LoadSceneRelationship.Child)).SceneInstance!;
            Assert.Equal("scenes/hub", play.Place.Name);
            // The room's container hangs beside that of the hub, under the same parent, and not
            // below it.
            Assert.Same(play.Place.Container.Parent, room.Container.Parent);
            var leaving = delivery.UnloadScene(room);
            play.WaitFor(() => leaving.IsCompleted);
            Assert.False(room.IsLoaded);
        }
        // A scene that does not exist is answered with Loaded as false, not with an exception.
        Assert.False(play.Finish(delivery.LoadSceneAsync(new ContentReference("scenes/atlantis"),
            AssetDeliveryService.LoadSceneMode.Additive, AssetDeliveryService.LoadSceneRelationship.None)).Loaded);
    }
}
