using Talvik.Inventory;

namespace Playthrough;

/// <summary>
/// One player's way from an empty user folder to the bus stop. Even seeds leave the fights to auto-play, odd ones play well.
/// </summary>
internal sealed class Journey
{
    public const string SavesFolder = $"{Seeds.Folder}/saves";

    /// <summary>Whoever has not seen the ending after so many runs will never see it.</summary>
    private const int MostRuns = 100;

    /// <summary>Attempts in a row that may lead to no run.</summary>
    private const int MostAttempts = 12;

    /// <summary>Mean seconds between two restarts; in the first minutes, which are full of lessons, and later.</summary>
    private const double EarlyRestarts = 400, LaterRestarts = 3600;

    private readonly Sitting _game;
    private readonly int _seed;
    private readonly int? _runs;
    private readonly Random _random;
    private readonly Player _player;
    private readonly Ledger _ledger;
    private readonly Reader _reader = new();
    private readonly Errands _errands;
    private readonly Shopper _shopper;
    private readonly Coach _coach;
    private readonly Departure _departure;
    private readonly List<Standing> _standings = [];
    private Standing? _ending;
    private double _nextRestart;
    private int _savesKept;

    /// <param name="runs">Stops after so many runs. Otherwise it goes on to the ending, and as far as the reference does.</param>
    public Journey(Sitting game, int seed, int? runs)
    {
        (_game, _seed, _runs, _random, _ledger) = (game, seed, runs, new Random(seed), new Ledger(game));
        var hands = new Hands(game);
        _player = new Player(game, hands, _random) { PlaysWell = PlaysWell(seed), SkipsPictures = seed % 4 >= 2, Meanwhile = Meanwhile };
        _errands = new Errands(game, hands, _player);
        _departure = new Departure(hands, _player, _random);
        _shopper = new Shopper(hands, _player, _errands);
        _coach = new Coach(hands, _player, _shopper, _departure, _random);
    }

    /// <summary>Told the number of the run for which the player is about to set out, and their save. The first run begins in a lesson.</summary>
    public Action<int, string>? SettingOut { get; init; }

    /// <summary>In fights the player does nothing at all.</summary>
    public bool OnlyWatches { init => _player.OnlyWatches = value; }

    public IReadOnlyList<FoughtRoom> Fights => _ledger.Fights;

    public static bool PlaysWell(int seed) => seed % 2 == 1;

    public Outcome Play()
    {
        _game.BootUp();
        Begin();
        for (int attempts = 0; ; attempts++)
        {
            int before = _ledger.Runs;
            try
            {
                if (attempts == MostAttempts) throw _player.Lost("No run comes about");
                LookAfterThings();
                if (_runs == null ? _ending != null && _ledger.Runs >= Reference.LastRun : _ledger.Runs >= _runs) break;
                if (_ledger.Runs >= MostRuns && _ending == null) throw _player.Lost($"No ending after {MostRuns} runs");
                if (_game.SavedText is { } save) SettingOut?.Invoke(_ledger.Runs + 1, save);
                _departure.SetOut();
                _player.GoHome();
                if (_ledger.Runs > before) _ledger.ComeHome();
            }
            catch (Distracted distraction)
            {
                _game.Note($"-- {distraction.Message}");
            }
            if (_ledger.Runs > before) attempts = 0;
        }
        return new Outcome { Standings = _standings, Ending = _ending, Levels = _ledger.Levels, MetAgain = _reader.MetAgain };
    }

    private void LookAfterThings()
    {
        _player.GoHome();
        _errands.CollectAll();
        if (_errands.LacksIngredients) _shopper.Fetch("Ember", new ItemCostModel { ItemName = "Coins" });
        _coach.Train();
        _errands.CollectChallenges();
        _game.Inspector.CheckValues();
        if (_standings.LastOrDefault()?.Run == _ledger.Runs) return;
        _standings.Add(_ledger.Standing);
        if (_ledger is { WasAtBusStop: true, HasHeardTheLastWord: true }) _ending ??= _standings[^1];
        _game.Note($"== {_standings[^1]}");
    }

    private void Begin()
    {
        _ledger.Watch();
        _nextRestart = _game.Played + _random.NextDouble() * 2 * (_ledger.Runs < 2 ? EarlyRestarts : LaterRestarts);
    }

    private void Meanwhile()
    {
        _reader.Look(_game.Played, _ledger.Runs);
        if (_savesKept <= _ledger.Runs && _player.IsInHub && _runs == null) KeepSave();
        if (_game.Played < _nextRestart) return;
        _game.StartAgain(TimeSpan.FromSeconds(10), killed: _random.Next(2) == 0);
        Begin();
        throw new Distracted("the game was closed and started again");
    }

    /// <summary>For the monkey to start from: just back from a run, with its pay unspent and its quest unclaimed.</summary>
    private void KeepSave()
    {
        _savesKept = _ledger.Runs + 1;
        Directory.CreateDirectory(SavesFolder);
        File.WriteAllText($"{SavesFolder}/run-{_ledger.Runs:000}-seed-{_seed}.cfg", _game.SavedText);
    }
}
