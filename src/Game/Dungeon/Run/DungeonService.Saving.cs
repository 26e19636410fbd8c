/*
 * Turns the realms' states into save rows and back, matched by realm id. Loading replaces all
 * states, then announces every realm that had one before or has one now. Settle books an
 * unfinished run, so it must come before GetSaveData for that progress to be in the rows.
 */
using R3;
using Talvik.Saves;

namespace Talvik.Run;

public sealed partial class DungeonService
{
    public void GetSaveData(SaveData saveData) => saveData.Dungeon = new DungeonSaveData
    {
        DungeonStates = [.. _dungeonsStates.Select(static entry => new DungeonStateSaveData
        {
            Id = entry.Key.Id,
            AttemptsThisEvolution = entry.Value.AttemptsThisEvolution,
            TimesCompleted = entry.Value.TimesCompleted,
            EvolutionLevel = entry.Value.EvolutionLevel,
            LastSeenEvolutionLevel = entry.Value.LastSeenEvolutionLevel,
            QuestProgress = entry.Value.QuestProgress,
            NewQuest = entry.Value.NewQuest,
        })],
    };

    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        var realms = _worldDefinitionDatabase.GetAllContents().Select(static world => world.DungeonDefinition).ToList();
        // Taken before the clear, so that realms missing from the new save are announced too.
        var former = _dungeonsStates.Keys.ToList();
        _dungeonsStates.Clear();
        // No save restores nothing, rows with an unknown id are dropped, and the last of two rows
        // for one realm wins.
        foreach (var saved in saveData?.Dungeon?.DungeonStates ?? [])
            if (realms.Find(realm => realm != null && realm.Id == saved.Id) is { } realm) _dungeonsStates[realm] = StateOf(saved);
        // The copy lets a subscriber store a state without breaking this loop.
        foreach (var realm in former.Union(_dungeonsStates.Keys).ToList())
        {
            // Goes first, so that a subscriber asking for rooms gets ones generated from the
            // loaded state.
            ClearGeneratedLevel(realm);
            _stateChanged.Publish(realm);
        }
        return Observable.Return(Unit.Default);
    }

    /// <summary>A run that is not over by then is lost. It counts for its quest as if the player had left it.</summary>
    public void Settle()
    {
        if (IsInRun) RecordResult(cleared: false);
    }

    /// <summary>
    /// A row at level 3 without a last seen level loads as 3, so that level counts as already
    /// shown.
    /// </summary>
    private static DungeonState StateOf(DungeonStateSaveData saved) => new()
    {
        AttemptsThisEvolution = saved.AttemptsThisEvolution,
        TimesCompleted = saved.TimesCompleted,
        EvolutionLevel = saved.EvolutionLevel,
        LastSeenEvolutionLevel = saved.LastSeenEvolutionLevel ?? saved.EvolutionLevel,
        QuestProgress = saved.QuestProgress,
        NewQuest = saved.NewQuest,
    };
}
