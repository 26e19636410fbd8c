using Engine.Objects;
using R3;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Host;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Screens.Run;
using Talvik.Squad;
using Talvik.Worlds;

namespace Runs;

/// <summary>Plays a run by the screens, as far as they offer something to click.</summary>
public sealed class RunPlayer(WindowlessGame game)
{
    public const float FrameTime = 1 / 30f;

    private const int FramesPerLook = 8;

    private static readonly string[] ContinueButtons = ["new-hero", "new-recipe", "new-summon", "reward-summary"];

    private string _lastRefusal = "";

    /// <summary>Asked at each fork with an open side path.</summary>
    public Func<bool> TakesSidePath { get; init; } = static () => false;

    /// <summary>Asked at each offer of a revive.</summary>
    public Func<bool> Revives { get; init; } = static () => false;

    /// <summary>For whoever has to hold the game back to real time.</summary>
    public Action? AfterFrame { get; set; }

    public bool IsHome => game.Place.Name == "scenes/hub" && game.Loop.Scenes.Find("scenes/loading") == null;

    /// <param name="level">The realm's level, counted from 0.</param>
    public static DungeonInstanceDefinition Choose(WindowlessGame game, string realmName, int level)
    {
        var dungeons = game.Service<DungeonService>();
        var realm = game.Asset<DungeonInstanceDefinition>("realms/" + realmName);
        dungeons.SetCurrentLevel(realm, game.Asset<WorldDefinition>("worlds/" + realmName));
        while (dungeons.GetDungeonState(realm).EvolutionLevel < level) dungeons.DebugIncreaseRealmLevel(realm);
        return realm;
    }

    public void FormSquad(IEnumerable<CharacterConfig> heroes, int level)
    {
        var characters = game.Service<CharacterService>();
        var squad = heroes.ToList();
        foreach (var hero in squad)
        {
            characters.FreeUnlockCharacter(hero);
            characters.DebugModifyCharacterRank(hero, level / 6);
            characters.DebugModifyCharacterLevel(hero, level);
        }
        game.Service<SquadService>().SetSquadCharacters(squad, updateSave: true);
    }

    public void Enter(DungeonInstanceDefinition realm)
    {
        game.Service<LevelEntryService>().EnterDungeon(realm);
        game.WaitFor(() => game.Place.Name.StartsWith("scenes/rooms/", StringComparison.Ordinal));
    }

    /// <summary>
    /// Plays on until it happens, which it must within half an hour: a weak squad with a healer fights a boss for many minutes.
    /// </summary>
    public void Until(Func<bool> happened)
    {
        for (double end = game.Loop.Clock.RealSeconds + 1800; !happened(); Step())
            if (game.Loop.Clock.RealSeconds > end)
                throw new InvalidOperationException($"It stands still in {game.Place.Name}: {Fight()} {Seen()}");
    }

    /// <summary>Lets a quarter of a second pass, and answers whatever the game asks.</summary>
    public void Step()
    {
        for (int i = 0; i < FramesPerLook; i++)
        {
            game.Host.Step(FrameTime);
            AfterFrame?.Invoke();
        }
        if (game.Ui.TryFind("doors/paths") is { } paths) ChooseDoor(paths);
        if (game.Ui.TryFind("offer/revive") != null && !(Revives() && TryClick("offer/revive"))) TryClick("offer/quit");
        TryClick("question/quit");
        TryClick("dialogue");
        TryClick("pointer/area");
        TryClick("found/choices/first");
        foreach (string screen in ContinueButtons) TryClick(screen + "/stage/continue");
    }

    /// <returns>False when the control is not there, or is covered at the moment.</returns>
    public bool TryClick(string path)
    {
        if (game.Ui.TryFind(path) == null) return false;
        try
        {
            game.Ui.Click(path);
            return true;
        }
        catch (InvalidOperationException refusal)
        {
            _lastRefusal = refusal.Message;
            return false;
        }
    }

    private string Fight() => string.Concat(game.Service<CombatService>().ActiveEnemies
        .Select(static foe => $"{foe.Object.Name} has {foe.Health:0} of {foe.GetMaxHealth():0} health. "));

    private string Seen() => $"{string.Join(" | ", game.Ui.Texts().Distinct())}. {_lastRefusal}";

    private void ChooseDoor(SceneObject paths)
    {
        var open = paths.GetAllBelow<NavigationButtonViewModel>().FindAll(static card => !card.Model!.Locked);
        var card = open.Count > 1 && TakesSidePath() ? open[^1] : open[0];
        card.Object.Name = "chosen";
        TryClick("chosen/go");
        card.Object.Name = "path-card";
    }
}
