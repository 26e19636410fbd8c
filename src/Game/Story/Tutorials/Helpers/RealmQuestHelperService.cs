/*
 * Follows the dungeon service's active realm quest and, on each change, starts the helpers whose
 * target equals it and cancels the rest.
 */
using Engine.Injection;
using R3;
using Talvik.Common.Services;
using Talvik.Quests;
using Talvik.Run;

namespace Talvik.Tutorials;

/// <summary>Runs the helpers of the active realm quest, and no others.</summary>
public sealed class RealmQuestHelperService(RealmQuestHelperDatabase helperDatabase) : IInitializable, IDisposable
{
    [Inject] private readonly DungeonService _dungeonService = null!;

    private readonly CompositeDisposable _disposables = [];
    private RealmQuest? _activeRealmQuest;

    public void Initialize() =>
        _disposables.Add(_dungeonService.ObserveActiveRealmQuestProgress().Subscribe(active => Follow(active.Item1)));

    public void Dispose()
    {
        // Ends the subscription first, so that no later quest value restarts a task cancelled
        // below.
        _disposables.Dispose();
        foreach (var helper in helperDatabase.GetAllContents()) helper.CancelTask();
    }

    private void Follow(RealmQuest? quest)
    {
        // Progress on the same quest restarts nothing; the field begins as null, so neither does a
        // first null.
        if (quest == _activeRealmQuest) return;
        _activeRealmQuest = quest;
        foreach (var helper in helperDatabase.GetAllContents())
        {
            if (helper.TargetQuest == quest) helper.StartTask();
            else helper.CancelTask();
        }
    }
}
