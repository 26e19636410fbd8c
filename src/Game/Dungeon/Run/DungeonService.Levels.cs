using Engine.Injection;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Generation;
using static Talvik.Generation.DungeonInstanceDefinition;

namespace Talvik.Run;

// The generated rooms of each realm's next run. They are never saved.
public sealed partial class DungeonService
{
    private readonly Dictionary<DungeonInstanceDefinition, GeneratedLevel> _generatedLevels = [];

    [Inject] private readonly DungeonRoomDatabase _roomDatabase = null!;
    [Inject] private readonly FightCosts _fightCosts = null!;
    [Inject] private readonly DangerConfig _danger = null!;

    /// <summary>In whatever realm it was. The next one leads elsewhere.</summary>
    private GeneratedDungeonData? _lastRun;

    /// <summary>Generates the rooms on first use, and gives the same ones until they are cleared.</summary>
    internal GeneratedLevel GetGeneratedLevel(DungeonInstanceDefinition realm) =>
        _generatedLevels.TryGetValue(realm, out var level) ? level : _generatedLevels[realm] = Generate(realm);

    internal void ClearGeneratedLevel(DungeonInstanceDefinition realm) => _generatedLevels.Remove(realm);

    /// <summary>Whichever realm is next, it was laid out before the player saw what this run has shown.</summary>
    private void ClearGeneratedLevels() => _generatedLevels.Clear();

    private GeneratedLevel Generate(DungeonInstanceDefinition realm)
    {
        var layout = realm.DungeonDefinition;
        var start = layout.GenerateEncounterConfigs(_roomDatabase, GetDungeonState(realm), out int level, _lastRun)
            ?? throw new InvalidOperationException($"The realm {realm} cannot be laid out.");
        int power = layout.GetEvolutionLevelData(level)?.BranchPowerLevel ?? 0;
        var (fights, _, miniBosses, _, _) = ContentPools.Of(layout, level);
        var summary = new GeneratedDungeonData(start, level, new[] { fights, miniBosses }.OfType<EncounterEventPool>());
        (summary.RecommendedPowerLevel, summary.FormerPlaces) = (power, _lastRun?.Places ?? []);
        foreach (var room in summary.Rooms) (room.Cost, room.MostThreat) = (_fightCosts.Of(room.Event), power);
        _danger.Embolden(summary.Rooms);
        foreach (var room in summary.Rooms) room.BackFoes(level);
        foreach (var fork in summary.Rooms)
            if (fork.Transitions.Find(static next => next is { IsBranch: false, IsPeaceful: false }) is { } main)
                foreach (var side in fork.Transitions.Where(next => next is { IsBranch: true, IsPeaceful: false } && next.Transitions.Contains(main)))
                    side.KeepUpWith(main, power);
        return new GeneratedLevel(start, summary);
    }

    internal readonly record struct GeneratedLevel(EncounterConfig StartingRoom, GeneratedDungeonData Summary);
}
