/*
 * Plays the game from the boot scene to the hub and checks what the loading screen shows on the
 * way: hints, download progress, and the retry panel after a failed login or download. Trouble is
 * set up in the callback given to Play.Scene: Start stores a delivery trouble as a player setting,
 * while the login test points the game at a server of its own. The tests then alternate between
 * WaitFor, which runs until a condition holds, and For, which lets a given time pass.
 */
using System.Text.RegularExpressions;
using Talvik.Analytics;
using Talvik.Backend;
using Talvik.Delivery;
using Talvik.Files;
using Talvik.Hints;

namespace Game.Tests.Startup;

/// <summary>From the title to the courtyard, on good days and on bad ones.</summary>
public class BootTests
{
    private const string Hub = "scenes/hub";
    private const string Welcome = """{"code":200,"status":"OK","data":{"SessionTicket":"ticket","NewlyCreated":true,"Data":{}}}""";
    private const string Banned = """{"code":401,"status":"Unauthorized","error":"AccountBanned","errorMessage":"Not you."}""";

    [Fact]
    public void A_new_player_reads_hints_until_the_courtyard_is_open()
    {
        using var play = Play.Scene("boot");
        Assert.Equal("Loading", play.Ui.Read("loading"));
        Assert.Contains("Running in the corridors", play.Ui.Read("hint"));
        play.WaitFor(() => play.Place.Name == Hub);
        // By the time the hub is open the service must have moved on from the hint that boot
        // showed.
        Assert.DoesNotContain("Running in the corridors", play.Service<HintService>().TakeSplashHints()[0]);
    }

    [Fact]
    public void Hints_change_while_a_download_takes_its_time()
    {
        using var play = Start(DeliveryTrouble.Stuck);
        play.WaitFor(() => play.Ui.TryFind("progress") != null);
        var read = new HashSet<string>();
        // 200 steps of 0.1 seconds make 20 seconds. The set keeps each text once and empty texts
        // are not counted, so 4 to 6 different hints mean that each stands for about 3 to 5
        // seconds.
        for (int i = 0; i < 200; i++)
        {
            play.For(0.1f);
            read.Add(play.Ui.Read("hint"));
        }
        Assert.InRange(read.Count(hint => hint.Length > 0), 4, 6);
    }

    [Theory]
    [InlineData("")]
    [InlineData(Banned)]
    public void Who_cannot_log_in_tries_again_until_it_works(string answer)
    {
        // The server's lambda captures this variable and reads it at each request, so assigning it
        // later changes the answer while the server runs.
        string reply = answer;
        using var server =
            new TestServer(_ => reply.Length == 0 ? "" : TestServer.Reply(reply, reply == Banned ? "401 Unauthorized" : "200 OK"));
        using var play = Play.Scene("boot", play =>
        {
            var environment = play.Service<ServerEnvironmentService>();
            // The address lies in a configuration that arrives only after a while, so it can't be
            // replaced before that.
            play.WaitFor(() => environment.ConfigValue != null);
            environment.ConfigValue!.BackendConfig!.Address = server.Address.AbsoluteUri;
        });
        play.WaitFor(() => play.Ui.TryFind("retry") != null && play.Ui.Read("retry/panel/title") == "No network connection");
        Assert.Null(play.Ui.TryFind("loading"));

        // The answer is still the bad one, so this second attempt has to fail as well. Only after
        // its loading sign has gone does the reply become Welcome.
        play.Ui.Click("retry/panel/again");
        Assert.Equal("Loading", play.Ui.Read("loading"));
        play.WaitFor(() => play.Ui.TryFind("loading") == null);
        play.For(0.3f);
        reply = Welcome;
        play.Ui.Click("retry/panel/again");
        play.WaitFor(() => play.Place.Name == Hub);
        // Two attempts failed, the first and the first retry, and each left one error. RemoveAll
        // counts them and takes them out of the list at once.
        Assert.Equal(2, play.Problems.RemoveAll(problem => problem.Contains("Error:")));
        // Login stands here once although it was tried three times, because only the attempt that
        // worked completes the phase.
        Assert.Equal(["login", "fetchRemoteConfig", "loadPlayerSave", "assetCheck: packs/at-start", "loadHub", "sceneLoaded: scenes/hub"],
            ReportedPhases(play));
    }

    [Fact]
    public void A_slow_download_tells_how_far_it_is()
    {
        using var play = Start(DeliveryTrouble.Slow);
        play.WaitFor(() => play.Ui.TryFind("progress") != null);
        play.For(3);
        Assert.Matches("^(49|50)%$", play.Ui.Read("progress/percent"));
        Assert.Matches(@"^\d\.\d\d / \d\.\d\dMB$", play.Ui.Read("progress/size"));
        play.WaitFor(() => play.Place.Name == Hub);
    }

    [Theory]
    [InlineData(DeliveryTrouble.Broken, 5, "No network connection")]
    [InlineData(DeliveryTrouble.Stuck, 31, "Asset download timeout")]
    public void A_download_that_fails_can_be_tried_again(DeliveryTrouble trouble, float seconds, string reason)
    {
        using var play = Start(trouble);
        play.WaitFor(() => play.Ui.TryFind("progress") != null);
        play.For(seconds);
        Assert.Equal(reason, play.Ui.Read("retry/panel/title"));
        // The test doesn't take the trouble away before this click; the second attempt has to get
        // through with the setting unchanged.
        play.Ui.Click("retry/panel/again");
        play.WaitFor(() => play.Place.Name == Hub);
    }

    /// <summary>
    /// A phase reaches up to the next comma, so a name with a colon in it, such as "assetCheck:
    /// packs/at-start", stays whole. The order is that of the breadcrumbs.
    /// </summary>
    private static IEnumerable<string> ReportedPhases(Play play) =>
        Regex.Matches(play.Service<AnalyticsService>().FindHandler<AnalyticsHandlerBreadcrumbs>()!.Describe(), "phase_completed: ([^,]+)")
            .Select(match => match.Groups[1].Value);

    private static Play Start(DeliveryTrouble trouble) =>
        Play.Scene("boot", play => play.Service<PlayerSettings>().SetString(ContentCatalogue.TroubleKey, trouble.ToString()));
}
