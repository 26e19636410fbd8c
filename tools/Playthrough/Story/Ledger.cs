using R3;
using Talvik.Encounters;
using Talvik.Inventory;
using Talvik.Parties;
using Talvik.Player;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Squad;
using Talvik.Tutorials;
using Talvik.Worlds;

namespace Playthrough;

/// <summary>Watches the services and keeps count of a journey. The player's choices on the screens never depend on it.</summary>
internal sealed class Ledger(Sitting game)
{
    private readonly News _news = new();
    private int _coins, _gems, _runsWithDefeat, _runsLost;
    private bool _hasFallen;

    /// <summary>Runs through the four realms that were won or lost, not those that ended with a restart.</summary>
    public int Runs { get; private set; }

    public bool WasAtBusStop { get; private set; }
    public bool HasHeardTheLastWord { get; private set; }

    public Standing Standing => new(Runs, game.Played / 60, game.Service<IPlayerService>().PlayerLevel + 1,
        game.Service<SquadService>().CurrentSquadPowerLevel, game.Service<CharacterService>().UnlockedCharacters.Count,
        Worlds.Sum(world => game.Service<DungeonService>().GetDungeonState(world.DungeonDefinition).EvolutionLevel), _coins, _gems)
    {
        RunsWithDefeat = _runsWithDefeat,
        RunsLost = _runsLost,
        StaleRuns = _news.StaleRuns,
        LongestStale = _news.LongestStale,
    };

    private IEnumerable<WorldDefinition> Worlds => game.Service<WorldDefinitionDatabase>().GetAllContents();

    /// <summary>Has to be called after each start of the game.</summary>
    public void Watch()
    {
        Count("items/coin", won => _coins += won);
        Count("items/gem", won => _gems += won);
        string last = game.Service<TutorialsDatabase>().GetAllContents().MaxBy(static lesson => lesson.Index)!.Id;
        game.Service<FtueService>().ObserveCompletedTutorials().Subscribe(done => HasHeardTheLastWord = done.Contains(last));
        game.Service<DungeonService>().OnDungeonUpdated.Subscribe(update =>
        {
            WasAtBusStop |= update is { Realm.AssetName: "realms/bus-stop", Progress: DungeonProgress.Cleared };
            if (!Worlds.Any(world => world.DungeonDefinition == update.Realm)) return;
            int level = game.Service<DungeonService>().GetDungeonState(update.Realm!).EvolutionLevel + 1;
            game.Note($"-- {update.Progress} in {update.Realm} at level {level}");
            Count(update.Progress);
        });
        game.Service<EncounterService>().CurrentEncounter.WhereNotNull().Subscribe(_news.Enter);
        game.Service<EncounterService>().ObserveEncounterRoomComplete.Subscribe(room =>
        {
            if (game.Service<IPartyService>().LocalPlayerPartyValue?.Members is not { } heroes) return;
            float health = heroes.Sum(static hero => hero.Stats.Health) / heroes.Sum(static hero => hero.Stats.GetMaxHealth());
            game.Note($"-- {room.Event?.AssetName ?? $"{room.Type}"} at power {room.PowerLevel} leaves {health:P0} health");
        });
    }

    private void Count(DungeonProgress progress)
    {
        bool falls = progress is DungeonProgress.Revive or DungeonProgress.Failed;
        _hasFallen = falls || (_hasFallen && progress != DungeonProgress.Start);
        if (progress is not (DungeonProgress.Failed or DungeonProgress.Cleared)) return;
        Runs++;
        if (_hasFallen) _runsWithDefeat++;
        if (falls) _runsLost++;
        if (_news.EndRun()) game.Note("-- nothing new in this run");
    }

    private void Count(string item, Action<int> won) => game.Service<InventoryService>()
        .ObserveItemQuantity(game.Asset<InventoryItemDefinition>(item)).Pairwise()
        .Subscribe(held => won(Math.Max(0, held.Current - held.Previous)));
}
