/*
 * Feeds damaged files to the services that read saves, the choice of environment, the list of
 * environments and title data. ForEach makes the damage from a good text, one seed after the
 * other, and hands it to the test, which writes the files, starts the service and waits for its
 * answer. All rounds of a test share one PlayerGame, so ForEach checks the log after each and then
 * empties log and folder. Where a last good file exists its content must win, and otherwise the
 * failure has to be reported.
 */
using R3;
using Talvik.Backend;
using Talvik.Config;
using Talvik.Files;
using Talvik.RemoteConfig;
using Talvik.Saves;
using Talvik.Time;

namespace Game.Tests.App;

/// <summary>A thousand broken files: the game goes on, says what is wrong, and loses no good one.</summary>
public class DamagedFilesTests
{
    /// <summary>
    /// Rounds for each test. The four tests make up the thousand.
    /// </summary>
    private const int Files = 250;
    private const string Environments = """{"environments":{"live":{"name":"live","id":"live","playfab":{"titleId":"t"}},"dev":{"name":"dev","id":"dev"}},"default":"live"}""";

    [Fact]
    public void A_damaged_save_gives_way_to_the_last_good_one()
    {
        // The offset of seven seconds is the mark by which the test knows that this save was
        // loaded.
        const string Good = """{"enabled":true,"version":1,"debugTime":{"timeOffset":"00:00:07"},"player":{"name":"Pim","level":3,"xp":1,"levelRewardsClaimed":[1,2]},"valueTracker":{"values":{"a":1}}}""";
        ForEach(Good, (game, damaged) =>
        {
            game.Write("talvik.cfg", damaged);
            game.Write("talvik.cfg.last", Good);
            var time = new TimeService(new ConfigService(new DefaultConfig()));
            time.Initialize();
            var saves = new SaveService(new LocalFileHandler(new JSONService()), time);
            saves.Initialise([time]);
            bool loaded = false;
            saves.Load().Subscribe(_ => loaded = true);
            game.WaitFor(() => loaded);
            Assert.Equal(TimeSpan.FromSeconds(7), time.DebugTimeOffset);
            // The damaged save is put aside and not thrown away. Its length shows that it was kept
            // whole.
            Assert.Equal(damaged.Length, new FileInfo(Path.Combine(game.Folder, "talvik.cfg.aside")).Length);
        });
    }

    [Fact]
    public void A_damaged_choice_of_environment_gives_way_to_the_last_good_one()
    {
        ForEach("""{"current":"live"}""", (game, damaged) =>
        {
            File.WriteAllText(Path.Combine(game.Shipped, "config.json"), Environments);
            game.Write("config.json", damaged);
            // The last good choice is "dev", while both the damaged file and the default of the
            // list say "live". Only reading this file can give "dev".
            game.Write("config.json.last", """{"current":"dev"}""");
            using var service = new ServerEnvironmentService(new LocalFileHandler(new JSONService()));
            service.Initialize();
            game.WaitFor(() => service.ConfigValue != null);
            Assert.Equal("dev", service.ConfigValue!.Name);
        });
    }

    [Fact]
    public void Without_a_readable_list_of_environments_the_game_says_so()
    {
        // Here the shipped list itself is broken and no earlier copy exists, so there is nothing
        // to fall back on.
        ForEach(Environments, (game, damaged) =>
        {
            string list = Path.Combine(game.Shipped, "config.json");
            File.WriteAllBytes(list, damaged);
            using var service = new ServerEnvironmentService(new LocalFileHandler(new JSONService()));
            bool failed = false;
            service.ObserveFailed.Subscribe(value => failed = value);
            service.Initialize();
            game.WaitFor(() => failed);
            Assert.Null(service.ConfigValue);
            // Unlike a damaged save, the shipped list has to stay where it is.
            Assert.True(File.Exists(list));
        });
    }

    [Fact]
    public void Damaged_title_data_leave_the_others_in_force()
    {
        ForEach("""{"hero":{"id":"hero","attack":12.5,"powerLevel":3}}""", (game, damaged) =>
        {
            string folder = Directory.CreateDirectory(Path.Combine(game.Shipped, "title-data")).FullName;
            File.WriteAllBytes(Path.Combine(folder, "Characters.json"), damaged);
            // A good table beside the broken one, to show that one damaged file doesn't take the
            // others with it.
            File.WriteAllText(Path.Combine(folder, "Dungeons.json"), """{"crypt":{"minBranches":2}}""");
            var json = new JSONService();
            var backend = new BackendClient(new PlayerSettings(new LocalFileHandler(json)));
            var provider = new RemoteConfigProvider(backend, json);
            bool answered = false;
            DataCard? card = null;
            provider.ObserveConfig.Subscribe(newest => card = newest);
            // The login has to be over before the refresh. The continuation runs however it ended,
            // so a failed login doesn't leave the test waiting.
            backend.Login(new BackendConfig(), "device").ContinueWith(_ => answered = true, TaskScheduler.Default);
            game.WaitFor(() => answered);
            // The same flag serves for both waits, and without this the second would end at once.
            answered = false;
            provider.RefreshConfig(() => answered = true).Subscribe(_ => answered = true);
            game.WaitFor(() => answered);
            Assert.Null(card?.Characters);
            // This also proves that a card arrived, since the check above would pass without one.
            Assert.Equal(2, card?.Dungeons?["crypt"].MinBranches);
        });
    }

    /// <summary>Each file in a fresh folder. Every damage has to be named in the log.</summary>
    private static void ForEach(string good, Action<PlayerGame, byte[]> play)
    {
        using var game = new PlayerGame();
        for (int seed = 0; seed < Files; seed++)
        {
            // The seed picks the damage, so a failing round can be played again by its number.
            play(game, Damage.Apply(seed, good));
            Assert.NotEmpty(game.Problems);
            // Without this, one round's entries would satisfy the check for all later ones.
            game.Problems.Clear();
            game.Clear();
        }
    }
}
