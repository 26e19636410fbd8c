/*
 * Turns events of the game's services into the figures of a journey. Watch subscribes to them;
 * from then on dungeon updates open and close runs, encounter and health events fill in the
 * fights, and item quantities add up the winnings. Journey calls Watch after each start, ComeHome
 * after a finished run, and reads Standing once for each new number of runs. The totals are fields
 * here, so they carry on when the game is started again.
 */
using R3;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Inventory;
using Talvik.Parties;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Squad;
using Talvik.Summons;
using Talvik.Tutorials;
using Talvik.Worlds;

namespace Playthrough;

/// <summary>Watches the services and keeps count of a journey. The player's choices on the screens never depend on it.</summary>
internal sealed class Ledger(Sitting game)
{
    private readonly News _news = new();
    private readonly Arrivals _arrivals = new(game);
    private int _coins, _gems, _runsWithDefeat, _runsLost, _runsWithoutGrowth, _runsWithTrophy;
    /// <summary>
    /// What FindWhole gave at the start of the current run, for ComeHome to compare with.
    /// </summary>
    private HashSet<object> _whole = [];
    /// <summary>
    /// Set by a revive or a failure, and kept until the next run starts.
    /// </summary>
    private bool _hasFallen;
    private double _began;
    /// <summary>
    /// Together with _whoIsLowest this belongs to the current fight and is reset when its event
    /// starts; 1 and an empty name mean that no hero was hurt.
    /// </summary>
    private float _lowest = 1;
    private string _whoIsLowest = "";

    /// <summary>Runs through the four realms that were won or lost, not those that ended with a restart.</summary>
    public int Runs { get; private set; }

    public bool WasAtBusStop { get; private set; }
    public bool HasHeardTheLastWord { get; private set; }

    /// <summary>All fights that were won.</summary>
    public List<FoughtRoom> Fights { get; } = [];

    /// <summary>All runs.</summary>
    public List<PlayedLevel> Levels { get; } = [];

    /// <summary>
    /// Builds a new snapshot at each read. Played is in seconds and becomes minutes; the player's
    /// level is counted from 1 here.
    /// </summary>
    public Standing Standing => new(Runs, game.Played / 60, game.Service<IPlayerService>().PlayerLevel + 1,
        game.Service<SquadService>().CurrentSquadPowerLevel, game.Service<CharacterService>().UnlockedCharacters.Count,
        Worlds.Sum(world => game.Service<DungeonService>().GetDungeonState(world.DungeonDefinition).EvolutionLevel), _coins, _gems)
    {
        RunsWithDefeat = _runsWithDefeat,
        RunsLost = _runsLost,
        StaleRuns = _news.StaleRuns,
        LongestStale = _news.LongestStale,
        RunsWithoutGrowth = _runsWithoutGrowth,
        RunsWithTrophy = _runsWithTrophy,
        Arrivals = _arrivals.Collect(),
    };

    private Character[] Heroes => game.Service<IPartyService>().LocalPlayerPartyValue?.Members ?? [];
    private IEnumerable<WorldDefinition> Worlds => game.Service<WorldDefinitionDatabase>().GetAllContents();

    /// <summary>Has to be called after each start of the game.</summary>
    public void Watch()
    {
        _arrivals.Watch();
        Count("items/coin", won => _coins += won);
        Count("items/gem", won => _gems += won);
        string last = game.Asset<TutorialDefinition>("tutorials/summer").Id;
        // The last word is heard once the list of completed tutorials contains this one.
        game.Service<FtueService>().ObserveCompletedTutorials().Subscribe(done => HasHeardTheLastWord = done.Contains(last));
        game.Service<DialogueService>().ObserveDialogueScreenModel().WhereNotNull().Subscribe(line =>
        {
            _news.Hear(line.SpeakerDialogue);
            game.Note($"-- {line.SpeakerName}: {line.SpeakerDialogue}");
        });
        game.Service<DungeonService>().OnDungeonUpdated.Subscribe(update =>
        {
            // Stands before the check against Worlds, so it also counts for a realm that is not
            // among them. Once true, it stays true.
            WasAtBusStop |= update is { Realm.AssetName: "realms/bus-stop", Progress: DungeonProgress.Cleared };
            if (!Worlds.Any(world => world.DungeonDefinition == update.Realm)) return;
            int level = game.Service<DungeonService>().GetDungeonState(update.Realm!).EvolutionLevel + 1;
            game.Note($"-- {update.Progress} in {update.Realm} at level {level}");
            if (update.Progress == DungeonProgress.Start) _whole = FindWhole();
            // Only a failed or cleared dungeon goes on from here, but Count has to see the other
            // updates too, to keep track of falls.
            if (!Count(update.Progress)) return;
            // The fights already given to earlier levels. After levels with 3 and 4 fights this is
            // 7, so the new level gets a copy of Fights from index 7 on.
            int earlier = Levels.Sum(static run => run.Fights.Count);
            Levels.Add(new PlayedLevel($"{update.Realm!.AssetName["realms/".Length..]} {level}", _hasFallen, Fights[earlier..]));
        });
        game.Service<EncounterService>().CurrentEncounter.WhereNotNull().Subscribe(_news.Enter);
        game.Service<EncounterService>().ObserveEventStart.Subscribe(_ => (_began, _lowest, _whoIsLowest) = (game.Played, 1, ""));
        game.Service<CombatService>().OnHealthChanged.Subscribe(change =>
        {
            // Healing is ignored, and so is damage to anyone whose stats are not those of a party
            // member, such as a foe.
            if (change.Delta >= 0 || Array.Find(Heroes, hero => hero.Stats == change.Target) is not { } hurt) return;
            if (hurt.Stats.HealthShare is var share && share < _lowest) (_lowest, _whoIsLowest) = (share, hurt.ID);
        });
        // Rooms without an event hold no fight and are skipped. The average below needs at least
        // one hero, as it throws on an empty party.
        game.Service<EncounterService>().ObserveEncounterRoomComplete.Where(static room => room.Event != null).Subscribe(room =>
        {
            Fights.Add(new FoughtRoom(room.Event!.AssetName, room.PowerLevel, game.Service<SquadService>().CurrentSquadPowerLevel,
                game.Played - _began, _lowest, _whoIsLowest, Heroes.Average(static hero => hero.Stats.HealthShare))
            {
                IsBoss = room.Event.AllEnemies().Any(static foe => foe.IsBoss),
            });
            game.Note($"-- {Fights[^1]}");
        });
    }

    /// <summary>Has to be called when a run has led back to the courtyard, before anything is spent.</summary>
    public void ComeHome()
    {
        // Counts a run after which nobody in the squad can level up. Spending first would use up
        // the very level-ups this looks for.
        if (!game.Service<CharacterService>().LevelUpCharacters.Intersect(game.Service<SquadService>().CurrentSquadCharacters).Any())
            _runsWithoutGrowth++;
        // A trophy is anything owned now that was missing at the start. A hero's next rank is a
        // tuple, compared by value, so one who could already rank up then is not new.
        if (FindWhole().Except(_whole).Any()) _runsWithTrophy++;
    }

    /// <summary>All heroes, summons and recipes that the player owns, and whoever can rank up.</summary>
    private HashSet<object> FindWhole() =>
    [
        .. game.Service<CharacterService>().UnlockedCharacters,
        .. game.Service<CharacterService>().RankUpCharacters.Select(static hero => (hero, "next rank")),
        .. game.Service<SummonService>().AllSummonStates.Where(static summon => summon.Value.Unlocked).Select(static summon => summon.Key),
        .. game.Service<PotionRecipeDatabase>().GetAllContents().Where(game.Service<PotionCraftingService>().IsRecipeUnlocked),
    ];

    /// <returns>Whether the run is over.</returns>
    private bool Count(DungeonProgress progress)
    {
        bool falls = progress is DungeonProgress.Revive or DungeonProgress.Failed;
        // For Start, Revive, Cleared this gives false, true, true: a run with a defeat, but not a
        // lost one. Start, Failed counts as both.
        _hasFallen = falls || (_hasFallen && progress != DungeonProgress.Start);
        if (progress is not (DungeonProgress.Failed or DungeonProgress.Cleared)) return false;
        Runs++;
        if (_hasFallen) _runsWithDefeat++;
        if (falls) _runsLost++;
        // EndRun also clears what was new, so it must be called just once for each finished run.
        if (_news.EndRun()) game.Note("-- nothing new in this run");
        return true;
    }

    /// <summary>
    /// Pairwise gives nothing for the first quantity, so the stock at the start is not taken for
    /// winnings, even after a restart. Spending counts as zero: 100, 130, 90 adds 30.
    /// </summary>
    private void Count(string item, Action<int> won) => game.Service<InventoryService>()
        .ObserveItemQuantity(game.Asset<InventoryItemDefinition>(item)).Pairwise()
        .Subscribe(held => won(Math.Max(0, held.Current - held.Previous)));
}
