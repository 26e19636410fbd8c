/*
 * Checks login and remote config against a local HTTP server, and against the backend inside the
 * game when no address is given. Phone wires up the same objects a started game has; its login and
 * its config provider share one client, so the ticket from the login goes along with the config
 * request. PlayerGame.WaitFor keeps the game running until an answer has been handled, since no
 * answer arrives inside the call that asked for it.
 */
using R3;
using Talvik.Backend;
using Talvik.Files;
using Talvik.Login;
using Talvik.RemoteConfig;
using Talvik.Stats;

namespace Game.Tests.Platform;

public class BackendTests
{
    [Fact]
    public void A_player_logs_in_over_the_net_and_gets_what_has_changed()
    {
        var requests = new List<string>();
        using var server = new TestServer(request =>
        {
            requests.Add(request);
            // The characters are JSON inside a JSON string and have to be parsed a second time.
            return TestServer.Reply(request.Contains("GetTitleData")
                ? """{"code":200,"status":"OK","data":{"Data":{"Characters":"{\"pim\":{\"id\":\"pim\",\"attack\":12.5,\"healthRegen\":3,\"defense\":null}}","News":"[1]"}}}"""
                : """{"code":200,"status":"OK","data":{"SessionTicket":"ticket-1","PlayFabId":"A1","NewlyCreated":true}}""");
        });
        using var game = new PlayerGame();
        var phone = new Phone(server.Address.AbsoluteUri);
        phone.Login.Login(phone.Environment, () => Assert.Fail("No error."));
        Assert.False(phone.Login.LoggedIn); // never inside the call
        bool wasNew = false;
        // NewUser is read at the very moment the login is announced, so it has to be set before
        // LoggedIn turns true.
        phone.Login.ObserveLoggedIn.Where(loggedIn => loggedIn).Subscribe(_ => wasNew = phone.Login.NewUser);
        game.WaitFor(() => phone.Login.LoggedIn);
        Assert.True(wasNew);

        var pim = new StatsConfig();
        // There is no card until the config has arrived, and the null check lets that first state
        // pass.
        phone.RemoteConfig.ObserveConfig.Subscribe(card => card?.Characters!["pim"].Apply(pim));
        bool refreshed = false;
        phone.RemoteConfig.RefreshConfig(null).Subscribe(_ => refreshed = true);
        game.WaitFor(() => refreshed);
        // Only the attack is taken from the card. Its defense is null and its health is not given,
        // so neither may overwrite what the stats already have.
        Assert.Equal((12.5f, 10, 1000), (pim.BaseAttack, pim.BaseDefense, pim.MaxHealth));

        Assert.StartsWith("POST /Client/LoginWithAndroidDeviceID ", requests[0]);
        Assert.EndsWith($$"""{"TitleId":"title","AndroidDeviceId":"{{phone.Device.Id}}","CreateAccount":true}""", requests[0]);
        // The second request has to carry the ticket that the first one brought.
        Assert.Contains("X-Authorization: ticket-1", requests[1]);
    }

    /// <summary>
    /// The text reads as status code, status name, error and message. Without an HTTP answer the
    /// code is 0 and the name is empty, hence "0" and two blanks. An answer with status 200 still
    /// fails if it isn't the expected JSON, has no ticket or has a line break in it, which no
    /// header could carry.
    /// </summary>
    [Theory]
    [InlineData("401 Unauthorized", """{"code":401,"status":"Unauthorized","error":"AccountBanned","errorCode":1002,"errorMessage":"Not you."}""", "401 Unauthorized : AccountBanned Not you.")]
    [InlineData("502 Bad Gateway", "<html>", "502 BadGateway : InvalidAnswer")]
    [InlineData("200 OK", "<html>Welcome to this hotel</html>", "200 OK : InvalidAnswer")]
    [InlineData("200 OK", """{"code":200,"status":"OK","data":{}}""", "200 OK : InvalidAnswer")]
    [InlineData("200 OK", """{"code":200,"status":"OK","data":{"SessionTicket":"two\nlines"}}""", "200 OK : InvalidAnswer")]
    [InlineData("302 Found", "", "302 Found : InvalidAnswer")]
    [InlineData("hangs up", "", "0  : ")]
    [InlineData("is silent", "", "0  : Timeout")]
    public async Task A_login_that_fails_says_why(string status, string body, string expected)
    {
        // Null leaves the request without an answer, and an empty text ends the connection without
        // one.
        using var server = new TestServer(_ => status switch
        {
            "is silent" => null,
            "hangs up" => "",
            _ => TestServer.Reply(body, status),
        });
        // Only the silent server is meant to run into the time limit, so the others get a generous
        // 10 seconds.
        using var backend = new HttpBackend(server.Address, TimeSpan.FromSeconds(status == "is silent" ? 0.2 : 10));
        var answer = await backend.Login(new LoginRequest("title", "device", true));
        // Only the beginning is compared, as the rest may hold wording from the system. A login
        // without an error fails here too.
        Assert.StartsWith(expected, answer.Error?.ToString());
    }

    [Fact]
    public void After_a_failed_login_another_one_can_succeed()
    {
        using var game = new PlayerGame();
        var phone = new Phone("http://example.com"); // anybody could read the ticket
        bool failed = false;
        phone.Login.Login(phone.Environment, () => failed = true);
        game.WaitFor(() => failed);
        // The address is refused before anything is sent, so the code is 0, and the failure is
        // reported once.
        Assert.Equal("AndroidLoginProvider Error: 0  : InvalidAddress 'http://example.com' is no https address.",
            Assert.Single(game.Problems));
        game.Problems.Clear();

        phone.Environment.BackendConfig!.Address = null; // the one inside the game
        phone.Login.Login(phone.Environment, null);
        game.WaitFor(() => phone.Login.LoggedIn);
        Assert.True(phone.Login.NewUser);

        // The next phone reads its device ID from storage, so the writes have to be finished
        // first.
        LocalFileHandler.FinishWriting();
        var restarted = new Phone(null);
        restarted.Login.Login(restarted.Environment, null);
        game.WaitFor(() => restarted.Login.LoggedIn);
        // The same device ID leads to the account made before, so the player is no longer new.
        Assert.Equal((false, phone.Device.Id), (restarted.Login.NewUser, restarted.Device.Id));
    }

    /// <summary>What a started game uses to reach its backend.</summary>
    private sealed class Phone
    {
        /// <summary>
        /// Device and client share one settings object. A null address selects the backend inside
        /// the game.
        /// </summary>
        public Phone(string? address)
        {
            var json = new JSONService();
            var settings = new PlayerSettings(new LocalFileHandler(json));
            var backend = new BackendClient(settings);
            Environment = new ServerEnvironment { BackendConfig = new BackendConfig { TitleId = "title", Address = address } };
            Device = new Device(settings);
            Login = new AndroidLoginProvider(backend, Device);
            RemoteConfig = new RemoteConfigProvider(backend, json);
        }

        public ServerEnvironment Environment { get; }
        public Device Device { get; }
        public ILoginProvider Login { get; }
        public IRemoteConfigProvider RemoteConfig { get; }
    }
}
