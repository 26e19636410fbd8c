/*
 * Plays one game from boot to the end of a run with choices drawn from a seed, then compares what
 * was gained with what was shown and what the rooms held. The instance Play sets up squad, potion
 * and money, notes what is owned, subscribes in Watch and only then enters the realm. While
 * PlayUntilHome drives the screens, those subscriptions fill the fields. CheckEnd judges a run
 * that came home, CloseAndBootAgain one that was cut off.
 */
using Fights;
using R3;
using Talvik.Chests;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Host;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Rewards;
using Talvik.Run;
using Talvik.Settings;
using Talvik.Time;

namespace Runs;

/// <summary>One run of a new game in which everything is left to chance, checked for what it pays and for where it ends.</summary>
public sealed class AnyRun
{
    /// <summary>
    /// Opens the report of a failure, followed by a colon; the caller cuts there and counts what is
    /// left.
    /// </summary>
    public const string Wrong = "WRONG";

    private static readonly string[] Controls = ["pause/button", "hud/speed", "hud/auto", "extras/map", "extras/bag", "hud/tracker"];
    private static readonly string[] Closers = ["panel/resume", "map/back", "loot/panel/close", "folder/panel/close"];
    private static readonly string[] Keys = ["1", "2", "3", "4", "5", "q", "e"];

    private readonly WindowlessGame _game;
    private readonly Random _random;
    private readonly RunPlayer _player;
    private readonly List<ItemQuantity> _inChests = [];
    /// <summary>
    /// Kept as objects, because what they yield is read from Smashed only when Found is evaluated.
    /// </summary>
    private readonly List<SmashedLoot> _breakable = [];
    private readonly List<DungeonProgress> _events = [];
    /// <summary>
    /// _spent holds potions and revives as negative counts, so that subtracting it gives them back;
    /// _drunk holds the potions alone, as positive counts.
    /// </summary>
    private readonly Belongings _spent = new(), _drunk = new();
    /// <summary>
    /// Stays null when no reward summary was shown, which CheckEnd takes as the sign of a run that
    /// was quit.
    /// </summary>
    private RewardSummaryModel? _summary;
    private bool _hasPaid;

    private AnyRun(WindowlessGame game, Random random)
    {
        (_game, _random) = (game, random);
        // Both answers are drawn afresh when asked for: a side path in one case of two, a revive
        // in two of three.
        _player = new RunPlayer(game) { TakesSidePath = () => random.Next(2) == 0, Revives = () => random.Next(3) > 0 };
    }

    private IEnumerable<ItemQuantity> Found => [.. _inChests, .. _breakable.SelectMany(static thing => thing.Smashed)];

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
        catch (Exception problem)
        {
            return $"{Wrong}: {(problem is InvalidOperationException ? problem.Message : problem)}\nAgain with: Runs any 1 {seed}\n";
        }
    }

    private static void Check(bool holds, string otherwise)
    {
        if (!holds) throw new InvalidOperationException(otherwise);
    }

    private string Play()
    {
        var realm = AnySquad.ChooseRealm(_game, _random);
        AnySquad.Form(_game, realm, _random);
        var potion = _random.GetItems([.. _game.Assets.All<PotionItemDefinition>()], 1)[0];
        _game.Equip(potion);
        var price = _game.Finish(_game.Service<IConfigService>().ObserveConfig<CombatConfig>().FirstAsync()).ReviveCost;
        // The gift pays for no, one or two revives at this price. It comes before the count of
        // what is owned, so it is not taken for a gain.
        _game.Service<InventoryService>().AddItem(price with { Quantity = price.Quantity * _random.Next(3) }, updateSave: true);
        _game.Service<SettingsService>().SetAutoPlayActive(_random.Next(4) > 0);
        var before = Belongings.Owned(_game);
        Watch(potion);

        _player.Enter(realm);
        if (!PlayUntilHome()) return CloseAndBootAgain(before);
        return CheckEnd(realm, Gained(before));
    }

    /// <summary>One run in four is interrupted at any moment, and one in eight by closing the game while it shows its rewards.</summary>
    /// <returns>False when the game is to be closed instead.</returns>
    private bool PlayUntilHome()
    {
        var clock = _game.Loop.Clock;
        double interruption = _random.Next(4) == 0 ? clock.RealSeconds + _random.NextDouble() * 180 : double.MaxValue;
        bool closesAtRewards = _random.Next(8) == 0, closes = closesAtRewards || _random.Next(2) == 0;
        _player.Until(() =>
        {
            // Once the rewards are paid, the interruption moves to within 8 seconds from now;
            // clearing the flag keeps later calls from moving it again.
            if (closesAtRewards && _hasPaid) (interruption, closesAtRewards) = (clock.RealSeconds + _random.NextDouble() * 8, false);
            // When the moment has come, a run that does not close quits through the pause panel.
            // If neither the pause button nor the panel can be reached, open screens are closed
            // first and a later call tries again.
            if (clock.RealSeconds < interruption) Fiddle();
            else if (closes) return true;
            else if (_player.TryClick("pause/button") || _game.Ui.TryFind("panel/resume") != null) _player.TryClick("panel/quit");
            else CloseScreens();
            return _player.IsHome;
        });
        return _player.IsHome;
    }

    private void Watch(PotionItemDefinition potion)
    {
        _game.Service<ChestService>().ObserveChestOpened.Subscribe(chest => _inChests.AddRange(chest!.Loot));
        _game.Service<CombatService>().ObserveAddedEnemy.Select(static thing => thing.Object.GetBelow<SmashedLoot>(withInactive: true)).WhereNotNull()
            .Subscribe(_breakable.Add);
        _game.Service<ChestService>().ObserveDungeonResultAnimationModel().Subscribe(photo => _hasPaid |= photo is { Cleared: true });
        ItemCostModel? revive = null;
        // The last offer is kept when the model turns null, so that its price is still known when
        // the Revive event arrives.
        _game.Service<ChestService>().ObserveReviveModel().Subscribe(offer => revive = offer?.ReviveCost ?? revive);
        _game.Service<DungeonService>().OnDungeonUpdated.Subscribe(update =>
        {
            _events.Add(update.Progress);
            if (update.Progress == DungeonProgress.Revive) _spent.Add(revive!.ItemName, -revive.Required);
        });
        _game.Service<RewardService>().ObserveRewardsModel().Subscribe(summary => _summary = summary ?? _summary);
        // Only a fall in the number counts as drinking. From 5 to 3, _spent gets -2 and _drunk
        // gets 2; potions handed back later change neither.
        _game.Service<InventoryService>().ObserveItemQuantity(potion).Pairwise()
            .Where(static owned => owned.Current < owned.Previous).Subscribe(owned =>
            {
                _spent.Add(potion.ItemName, owned.Current - owned.Previous);
                _drunk.Add(potion.ItemName, owned.Previous - owned.Current);
            });
    }

    /// <summary>Now and then presses the key of an ability, or uses one of the controls that do not decide the run.</summary>
    private void Fiddle()
    {
        // Closes what an earlier click opened, so that a pause or a map does not hold up the run.
        CloseScreens();
        if (_random.Next(30) == 0) _player.TryClick(Controls[_random.Next(Controls.Length)]);
        if (_random.Next(3) == 0) _game.Ui.Key("<Keyboard>/" + Keys[_random.Next(Keys.Length)]);
        if (_random.Next(8) == 0) _player.TryClick("token-award/continue");
    }

    private void CloseScreens()
    {
        foreach (string close in Closers) _player.TryClick(close);
    }

    /// <summary>What the player owns more than before, if potions and revives had cost nothing.</summary>
    private Belongings Gained(Belongings before) => Belongings.Owned(_game).Minus(before).Minus(_spent);

    private string CloseAndBootAgain(Belongings before)
    {
        if (_hasPaid) CheckBag(Gained(before));
        // Has to be read before the restart, as the new start is measured against it.
        var owned = Belongings.Owned(_game);
        foreach (var potion in _game.Service<PotionsService>().Drunk) owned.Add(potion.ItemName, 1); // a run that is not kept costs none
        _game.Restart();
        Check(_player.IsHome, "The game does not start in the courtyard.");
        Check(Belongings.Owned(_game).Matches(owned), $"Closed with {owned}, started with {Belongings.Owned(_game)}.");
        return _hasPaid ? "closed-at-rewards" : "closed";
    }

    private string CheckEnd(DungeonInstanceDefinition realm, Belongings gained)
    {
        // Exactly one event may be an end. This also ensures that the list is not empty when its
        // last entry is read below.
        Check(_events.Count(static progress => progress >= DungeonProgress.Failed) == 1, $"The run went {string.Join(", ", _events)}.");
        Check(_game.Loop.Scenes.All.Count(static scene => !scene.Lasts) == 1, "A room is left over in the courtyard.");
        Check(_game.Service<TimeService>().TimeScaleFactor.Value == 1, "The courtyard does not run at its own speed.");
        bool cleared = _events[^1] == DungeonProgress.Cleared;
        Check(_game.Service<DungeonService>().GetDungeonState(realm).TimesCompleted == (cleared ? 1 : 0), "The clear is not counted once.");

        // Say 2 of 5 potions are drunk and handed back: Gained gives 5 - 5 + 2 = 2, and taking off
        // the 2 in _drunk leaves 0.
        if (_summary == null) gained = gained.Minus(_drunk); // a run that is quit costs no potions
        var shown = Belongings.Shown(_game, _summary);
        Check(shown.Matches(gained), $"Shown: {shown}. Received: {gained}.");
        if (!cleared) return _summary == null ? "quit" : Revives > 0 ? "revived-and-lost" : "lost";
        CheckBag(gained);
        return Revives > 0 ? "revived-and-won" : "won";
    }

    /// <summary>A cleared run pays its bag once, and a little for its completion.</summary>
    private void CheckBag(Belongings gained)
    {
        var bag = Belongings.Of(_game.Service<ChestService>().CurrentLoot);
        Check(bag.Matches(Belongings.Of(Found)), $"The bag holds {bag}, the rooms held {Belongings.Of(Found)}.");
        Check(gained.Includes(bag), $"Of {bag} only {gained} has arrived.");
        // With 10 coins in the bag, 15 gained leave 5 and pass, while 20 leave 10 and fail if
        // everything else is doubled too. One kind of thing that falls short of a second bag is
        // enough to pass.
        Check(!gained.Minus(bag).Includes(bag), $"{bag} has arrived twice.");
    }
}
