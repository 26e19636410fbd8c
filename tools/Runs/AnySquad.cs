using Fights;
using Fights.Balance;
using Talvik.Generation;
using Talvik.Host;
using Talvik.Roster;
using Talvik.Settings;
using Talvik.Squad;
using Talvik.Summons;

namespace Runs;

/// <summary>Sets a game up for a run of any realm by any squad.</summary>
internal static class AnySquad
{
    private const int RealmLevels = 9;

    public static DungeonInstanceDefinition ChooseRealm(WindowlessGame game, Random random) =>
        RunPlayer.Choose(game, WholeRun.Realms[random.Next(WholeRun.Realms.Length)], level: random.Next(RealmLevels));

    /// <summary>Leaves the run to auto-play.</summary>
    public static DungeonInstanceDefinition PrepareAutoPlay(WindowlessGame game, Random random)
    {
        game.BootUp();
        var realm = ChooseRealm(game, random);
        Form(game, realm, random);
        game.Service<SettingsService>().SetAutoPlayActive(true);
        return realm;
    }

    /// <summary>
    /// Most squads are full. Their heroes have spent their skill points, and bring 0.6 to 1.8 times the power that is asked for.
    /// </summary>
    public static void Form(WindowlessGame game, DungeonInstanceDefinition realm, Random random)
    {
        var roster = game.Service<CharacterService>();
        var heroes = roster.AllCharacters.OrderBy(_ => random.Next()).Take(Math.Min(5, random.Next(1, 16))).ToList();
        double powerEach = realm.DungeonData.RecommendedPowerLevel * (0.6 + 1.2 * random.NextDouble()) / heroes.Count;
        int level = 0;
        do game.Train(heroes[0], level, random);
        while (heroes[0].StatsConfig!.GetPowerLevel(roster.State(heroes[0]).Rank, level) < powerEach && ++level < Training.HighestLevel);
        foreach (var hero in heroes) game.Train(hero, level, random);
        game.Service<SquadService>().SetSquadCharacters(heroes, updateSave: true);

        var summons = game.Service<SummonService>();
        var summon = summons.GetAllSummonAbilities().ElementAtOrDefault(random.Next(4));
        if (summon != null) summons.UnlockSummon(summon, updateSave: true);
        summons.SetPlayerSummon(summon);
    }
}
