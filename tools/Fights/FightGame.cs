using Engine.Figures;
using Engine.Loop;
using Talvik.Analytics;
using Talvik.Encounters;
using Talvik.Host;
using Talvik.Navigation;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Run;
using Talvik.SkillTree;
using Talvik.Squad;

namespace Fights;

/// <summary>The real game in memory, in which one fight after another is played.</summary>
public sealed class FightGame : WindowlessGame
{
    /// <summary>The analytics are started as the boot would start them, since the end of a run is reported.</summary>
    /// <param name="content">The folder of all that is authored.</param>
    /// <param name="figures">For those who draw it. Left out, no figure is built.</param>
    /// <param name="save">What the player has reached. Left out, it is a new game.</param>
    public FightGame(string content, FigureProfile? figures = null, string? save = null)
        : base(new WindowlessOptions(content) { Figures = figures, Save = save })
    {
        Service<AnalyticsService>().Initialise();
        if (save != null) LoadSave();
    }

    /// <summary>Where single fights are played: a bare floor, without any screen.</summary>
    public string Arena { get; init; } = "scenes/tests/arena";

    /// <summary>
    /// Leaves the place before and opens another for these heroes, as if a run began there. All chance follows from the seed.
    /// </summary>
    /// <param name="first">Everybody has learnt the first skill of their tree, the supercharge.</param>
    public void Enter(string scene, EncounterConfig room, CharacterConfig[] heroes, bool first, int seed)
    {
        FailOnProblems();
        foreach (var place in Loop.Scenes.All.Where(static place => !place.Lasts).ToArray()) Loop.Scenes.UnloadNow(place);
        GameRandom.Source = new Random(seed);
        Learn(heroes, first);
        Service<SquadService>().SetSquadCharacters([.. heroes], updateSave: false);
        Service<SquadService>().SetFormation(PartyNavFormation.BattleFormation);
        Service<EncounterService>().SetEncounter(room, startNewEncounter: true);
        Service<EncounterService>().ClearEvent();
        Open(scene);
    }

    /// <summary>Begins a real run in this room, as if there had been none before.</summary>
    public void EnterRun(EncounterConfig room, CharacterConfig[] heroes, bool first, int seed)
    {
        Service<DungeonService>().DungeonStarted(realm: null); // nobody chooses among the doors of the one before
        Service<NavigationService>().SetActivePartyNode(null);
        Service<EncounterService>().RegisterSpawnPoint(null, firstSpawnNodeCallback: null);
        Enter("scenes/dungeon", room, heroes, first, seed);
    }

    private void Learn(CharacterConfig[] heroes, bool first)
    {
        var skills = Service<SkillTreeService>();
        foreach (var hero in heroes.Distinct())
        {
            bool knows = skills.GetSpentSkillPoints(hero) > 0;
            if (first && !knows) skills.UnlockNode(hero, hero.SkillTree!.BaseSkill.SkillTreeNodes[0]);
            if (!first && knows) skills.ResetSkillTree(hero);
        }
    }
}
