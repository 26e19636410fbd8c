using R3;
using Talvik.Generation;
using Talvik.Saves;

namespace Talvik.Run;

public sealed partial class DungeonService
{
    public void GetSaveData(SaveData saveData) => saveData.Dungeon = new DungeonSaveData
    {
        DungeonStates = [.. _dungeonsStates.Select(entry => Saved(entry.Key, AsRecorded(entry.Key, entry.Value)))],
    };

    public Observable<Unit> LoadSaveData(SaveData? saveData)
    {
        var realms = _worldDefinitionDatabase.GetAllContents().Select(static world => world.DungeonDefinition).ToList();
        var former = _dungeonsStates.Keys.ToList();
        _dungeonsStates.Clear();
        foreach (var saved in saveData?.Dungeon?.DungeonStates ?? [])
            if (realms.Find(realm => realm != null && realm.Id == saved.Id) is { } realm) _dungeonsStates[realm] = StateOf(saved);
        foreach (var realm in former.Union(_dungeonsStates.Keys).ToList())
        {
            ClearGeneratedLevel(realm);
            _stateChanged.Publish(realm);
        }
        return Observable.Return(Unit.Default);
    }

    private DungeonState AsRecorded(DungeonInstanceDefinition realm, DungeonState state)
    {
        if (realm != CurrentDungeon || _unrecordedEnd is not { } cleared) return state;
        state = WithQuestProgress(state, cleared);
        return cleared ? WithClear(state) : state;
    }

    private static DungeonStateSaveData Saved(DungeonInstanceDefinition realm, DungeonState state) => new()
    {
        Id = realm.Id,
        AttemptsThisEvolution = state.AttemptsThisEvolution,
        TimesCompleted = state.TimesCompleted,
        EvolutionLevel = state.EvolutionLevel,
        LastSeenEvolutionLevel = state.LastSeenEvolutionLevel,
        QuestProgress = state.QuestProgress,
        NewQuest = state.NewQuest,
    };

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
