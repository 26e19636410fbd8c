/*
 * Changes realms without playing them, using helpers that real runs use too, such as RecordClear.
 * The level and progress methods return false and change nothing when the level is out of range or
 * the realm has no current quest. Otherwise they save before returning true.
 */
using Talvik.Chests;
using Talvik.Encounters;
using Talvik.Generation;

namespace Talvik.Run;

public sealed partial class DungeonService
{
    /// <summary>Pays and records a run without playing it: all chests of a cleared one, only the consolation of a lost one.</summary>
    public void DebugCompleteDungeon(DungeonInstanceDefinition realm, bool cleared)
    {
        realm.PrerollLoot();
        List<ChestConfig> chests = [];
        if (cleared) EncounterService.GetEncounterChestConfigs(realm.Encounter, chests);
        var loot = chests.SelectMany(static chest => chest.Loot).ToList();
        // The table is handed the chest loot gathered so far, which is empty for a lost run.
        if ((cleared ? realm.CompletionRewards : realm.FailureRewards) is { } table) loot.AddRange(table.DropLoot(loot));
        _rewardService.AwardItems(loot, updateSave: true);
        if (cleared) RecordClear(realm);
    }

    /// <summary>Pays the rewards of the new level's quest.</summary>
    public bool DebugIncreaseRealmLevel(DungeonInstanceDefinition realm)
    {
        int level = GetDungeonState(realm).EvolutionLevel + 1;
        // With 3 levels, indexed 0 to 2, level 3 still passes and AllRows then shows every quest
        // as claimed; level 4 is refused.
        if (level > realm.DungeonDefinition.EvolutionLevels.Count) return false;
        ChangeLevel(realm, level, lastSeenLevel: level);
        if (GetCurrentQuest(realm) is { } quest) Award(quest);
        _saveService.Save();
        return true;
    }

    public bool DebugDecreaseRealmLevel(DungeonInstanceDefinition realm)
    {
        int level = GetDungeonState(realm).EvolutionLevel - 1;
        if (level < 0) return false;
        ChangeLevel(realm, level, lastSeenLevel: level);
        _saveService.Save();
        return true;
    }

    public bool DebugSetQuestProgress(DungeonInstanceDefinition realm, float progress)
    {
        if (GetCurrentQuest(realm) == null) return false;
        // Only the stored progress changes: a run under way keeps its own count, which
        // RecordResult may later write over this.
        Store(realm, GetDungeonState(realm) with { QuestProgress = progress });
        _saveService.Save();
        return true;
    }
}
