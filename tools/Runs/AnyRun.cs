using R3;
using Talvik.Chests;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Host;
using Talvik.Inventory;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Settings;
using Talvik.Time;

namespace Runs;

/// <summary>One run of a new game in which everything is left to chance, checked for what it pays and for where it ends.</summary>
public sealed class AnyRun
{
    public const string Wrong = "WRONG";

    private static readonly string[] Realms = ["haunted-house", "crypt", "frozen-mountain", "wild-desert"];

    private readonly WindowlessGame _game;
    private readonly Random _random;
    private readonly RunPlayer _player;
    private readonly List<ItemQuantity> _inChests = [];
    private readonly List<DungeonProgress> _events = [];
    private RewardSummaryModel? _summary;

    private AnyRun(WindowlessGame game, Random random)
    {
        (_game, _random) = (game, random);
        _player = new RunPlayer(game) { TakesSidePath = () => random.Next(2) == 0, Revives = () => random.Next(3) > 0 };
    }

    private int Revives => _events.Count(static progress => progress == DungeonProgress.Revive);

    /// <returns>How it ended, in a word; or <see cref="Wrong"/> and what should not have happened. All follows from the seed.</returns>
    public static string Play(string content, int seed)
    {
        try
        {
            using var game = new WindowlessGame(new WindowlessOptions(content) { Seed = seed });
            game.BootUp();
            return new AnyRun(game, new Random(seed)).Play();
        }
        catch (InvalidOperationException problem)
        {
            return $"{Wrong} with seed {seed}: {problem.Message}";
        }
    }

    private static void Check(bool holds, string otherwise)
    {
        if (!holds) throw new InvalidOperationException(otherwise);
    }

    private static string Text(IEnumerable<(string? Name, int Count)> items) => string.Join(", ", items.GroupBy(static item => item.Name)
        .Select(static same => (same.Key, Count: same.Sum(static item => item.Count))).Where(static item => item.Count != 0).Order());

    private string Play()
    {
        var realm = RunPlayer.Choose(_game, Realms[_random.Next(Realms.Length)], level: _random.Next(9));
        var heroes = _game.Assets.All<CharacterConfig>().OrderBy(_ => _random.Next()).Take(Math.Min(5, _random.Next(1, 10)));
        _player.FormSquad(heroes, level: _random.Next(5, 36));
        var price = _game.Finish(_game.Service<IConfigService>().ObserveConfig<CombatConfig>().FirstAsync()).ReviveCost;
        _game.Service<InventoryService>().AddItem(price with { Quantity = price.Quantity * _random.Next(3) }, updateSave: true);
        _game.Service<SettingsService>().SetAutoPlayActive(_random.Next(4) > 0);
        var before = Belongings();
        Watch();

        _player.Enter(realm);
        double interruption = _game.Loop.Clock.RealSeconds + (_random.Next(3) == 0 ? _random.NextDouble() * 120 : double.MaxValue);
        bool closes = _random.Next(2) == 0;
        _player.Until(() =>
        {
            if (_game.Loop.Clock.RealSeconds < interruption) Fiddle();
            else if (closes) return true;
            else if (_player.TryClick("pause/button") || _game.Ui.TryFind("panel/resume") != null) _player.TryClick("panel/quit");
            return _player.IsHome;
        });
        if (!_player.IsHome) return CloseAndBootAgain();

        var gained = Belongings().Concat(before.Select(static item => (item.Name, -item.Count))).Append((price.Item!.ItemName, price.Quantity * Revives));
        return CheckEnd(realm, [.. gained]);
    }

    private List<(string? Name, int Count)> Belongings() =>
        [.. _game.Service<InventoryService>().Items().Select(static item => ((string?)item.Key.ItemName, item.Value))];

    private void Watch()
    {
        _game.Service<ChestService>().ObserveChestOpened.Subscribe(chest => _inChests.AddRange(chest!.Loot));
        _game.Service<DungeonService>().OnDungeonUpdated.Subscribe(update => _events.Add(update.Progress));
        _game.Service<RewardService>().ObserveRewardsModel().Subscribe(summary => _summary = summary ?? _summary);
    }

    /// <summary>Now and then uses one of the controls that do not decide the run.</summary>
    private void Fiddle()
    {
        foreach (string close in (string[])["panel/resume", "map/back", "loot/panel/close"]) _player.TryClick(close);
        string[] controls = ["pause/button", "hud/speed", "hud/auto", "extras/map", "extras/bag"];
        if (_random.Next(30) == 0) _player.TryClick(controls[_random.Next(controls.Length)]);
    }

    private string CloseAndBootAgain()
    {
        string owned = Text(Belongings());
        _game.Restart();
        Check(_player.IsHome, "The game does not start in the courtyard.");
        Check(Text(Belongings()) == owned, $"Closed with {owned}, started with {Text(Belongings())}.");
        return "closed";
    }

    private string CheckEnd(DungeonInstanceDefinition realm, List<(string? Name, int Count)> gained)
    {
        Check(_events.Count(static progress => progress >= DungeonProgress.Failed) == 1, $"The run went {string.Join(", ", _events)}.");
        Check(_game.Loop.Scenes.All.Count(static scene => !scene.Lasts) == 1, "A room is left over in the courtyard.");
        Check(_game.Service<TimeService>().TimeScaleFactor.Value == 1, "The courtyard does not run at its own speed.");
        bool cleared = _events[^1] == DungeonProgress.Cleared;
        Check(_game.Service<DungeonService>().GetDungeonState(realm).TimesCompleted == (cleared ? 1 : 0), "The clear is not counted once.");

        var shown = _summary?.Rewards.Where(static tile => tile is { Layout: RewardItemModel.RewardLayout.Item, IconType: RewardIconType.Custom })
            .Select(static tile => ((string?)tile.Name, tile.Quantity));
        Check(Text(shown ?? []) == Text(gained), $"Shown: {Text(shown ?? [])}. Received: {Text(gained)}.");
        if (!cleared) return _summary == null ? "quit" : Revives > 0 ? "revived-and-lost" : "lost";

        var bag = _game.Service<ChestService>().CurrentLoot;
        Check(bag.Sum(static loot => loot.Quantity) == _inChests.Sum(static loot => loot.Quantity), "The bag is not what the chests held.");
        foreach (var (item, count) in bag.Where(static loot => loot.Item.InventoryItem != null))
            Check(gained.Where(gain => gain.Name == item.InventoryItem!.ItemName).Sum(static gain => gain.Count) >= count, "Loot was lost.");
        return Revives > 0 ? "revived-and-won" : "won";
    }
}
