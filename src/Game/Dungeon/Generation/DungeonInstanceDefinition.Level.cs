using Talvik.Common.Services;
using Talvik.Encounters;
using Talvik.Inventory;
using Talvik.Run;

namespace Talvik.Generation;

// The rooms of the next run. The running game's DungeonService keeps them, so that this asset holds no state of any one game.
public sealed partial class DungeonInstanceDefinition
{
    /// <summary>The starting room of the next run. The preview and the run get the same one.</summary>
    public EncounterConfig Encounter => Service.GetGeneratedLevel(this).StartingRoom;

    public GeneratedDungeonData DungeonData => Service.GetGeneratedLevel(this).Summary;

    /// <summary>
    /// How much more than the squad's power the foes of a realm may seem to have that was called hard. Squads find things on their way, and the
    /// word is to be true of its boss all the same.
    /// </summary>
    private const float MostOfHard = 1.25f;

    private static DungeonService Service => InjectionUtils.GetContainer().Resolve<DungeonService>();

    public void EnsureGeneratedLevel() => Service.GetGeneratedLevel(this);

    /// <summary>The next use of the realm generates new rooms.</summary>
    public void ClearGeneratedLevel() => Service.ClearGeneratedLevel(this);

    /// <summary>The main way is as strong as the squad, up to the recommended power. Branches keep their own power.</summary>
    /// <param name="powerLevel">Of the squad.</param>
    public void SetCorePowerLevel(int powerLevel)
    {
        int power = Math.Min(powerLevel, DungeonData.RecommendedPowerLevel);
        int most = powerLevel > power ? power : (int)(MostOfHard * power);
        foreach (var room in Rooms(static next => !next.IsBranch))
        {
            room.SetPower(power);
            room.MostThreat = most;
        }
    }

    /// <returns>The hardest fight on the next run's side paths of this theme, if there is one.</returns>
    public EncounterConfig? StrongestRoom(DungeonTheme branch) => Rooms(static _ => true)
        .Where(room => room is { IsBranch: true, IsPeaceful: false } && room.Theme == branch).MaxBy(static room => room.ThreatLevel);

    /// <summary>The next run's side paths of this theme are all to rest on, and begin without a chest.</summary>
    public bool HealsAt(DungeonTheme branch) => Rooms(static next => !next.IsBranch).SelectMany(static room => room.Transitions)
        .Where(side => side.IsBranch && side.Theme == branch).Select(static side => side is { Type: EncounterType.Healing, HasReward: false })
        .DefaultIfEmpty().All(static heals => heals);

    /// <summary>
    /// Fills all chests. Each draw knows the earlier ones, so that a run never holds the same summon or recipe twice. Only now is it known
    /// which of them count for a quest that collects.
    /// </summary>
    public void PrerollLoot()
    {
        List<ItemQuantity> drawn = [];
        var quest = Service.GetCurrentQuest(this);
        foreach (var room in Rooms(static _ => true).Where(static room => room.HasReward))
        {
            drawn.AddRange(room.EncounterReward.Loot = room.EncounterReward.LootTable!.DropLoot(drawn));
            room.IsQuestRoom = quest?.Objective.CanProgress(room) == true;
        }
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
