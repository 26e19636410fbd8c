using System.Diagnostics.CodeAnalysis;
using Talvik.Common.Services;
using Talvik.Encounters;
using Talvik.Inventory;
using Talvik.Run;

namespace Talvik.Generation;

// The level of the next run is kept here, so that the preview and the run show the same rooms. It is never saved.
public sealed partial class DungeonInstanceDefinition
{
    private DungeonService? _dungeonService;
    private DungeonRoomDatabase? _roomDatabase;
    private EncounterConfig? _generatedLevel;
    private GeneratedDungeonData? _generatedDungeonData;

    /// <summary>The starting room of the next run.</summary>
    public EncounterConfig Encounter
    {
        get
        {
            EnsureGeneratedLevel();
            return _generatedLevel;
        }
    }

    public GeneratedDungeonData DungeonData
    {
        get
        {
            EnsureGeneratedLevel();
            return _generatedDungeonData;
        }
    }

    [MemberNotNull(nameof(_generatedLevel), nameof(_generatedDungeonData))]
    public void EnsureGeneratedLevel()
    {
        if (_generatedLevel != null && _generatedDungeonData != null) return;
        _roomDatabase ??= InjectionUtils.GetContainer().Resolve<DungeonRoomDatabase>();
        _dungeonService ??= InjectionUtils.GetContainer().Resolve<DungeonService>();
        _generatedLevel = DungeonDefinition.GenerateEncounterConfigs(_roomDatabase, _dungeonService.GetDungeonState(this), out int level)
            ?? throw new InvalidOperationException($"The realm {this} cannot be laid out.");
        _generatedDungeonData = new GeneratedDungeonData(_generatedLevel, level)
        {
            RecommendedPowerLevel = DungeonDefinition.GetEvolutionLevelData(level)?.BranchPowerLevel ?? 0,
        };
    }

    public void ClearGeneratedLevel() => (_generatedLevel, _generatedDungeonData) = (null, null);

    /// <summary>The main way is as strong as the squad, up to the recommended power. Branches keep their own power.</summary>
    public void SetCorePowerLevel(int powerLevel)
    {
        int power = Math.Min(powerLevel, DungeonData.RecommendedPowerLevel);
        foreach (var room in Rooms(static next => !next.IsBranch)) room.PowerLevel = power;
    }

    /// <summary>Fills all chests. Each draw knows the earlier ones, so that a run never holds the same summon or recipe twice.</summary>
    public void PrerollLoot()
    {
        List<ItemQuantity> drawn = [];
        foreach (var room in Rooms(static _ => true).Where(static room => room.HasReward))
            drawn.AddRange(room.EncounterReward.Loot = room.EncounterReward.LootTable!.DropLoot(drawn));
    }

    /// <summary>The starting room and all that can be reached from it through accepted rooms, depth first, each once.</summary>
    private List<EncounterConfig> Rooms(Func<EncounterConfig, bool> accept)
    {
        List<EncounterConfig> rooms = [];
        Visit(Encounter);
        return rooms;

        void Visit(EncounterConfig room)
        {
            if (rooms.Contains(room)) return;
            rooms.Add(room);
            foreach (var next in room.Transitions.Where(accept)) Visit(next);
        }
    }
}
