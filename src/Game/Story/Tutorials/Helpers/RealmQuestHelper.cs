using Engine.Content;
using Talvik.Quests;

namespace Talvik.Tutorials;

/// <summary>Pairs a realm quest with the task that helps with it.</summary>
public sealed class RealmQuestHelper : Asset
{
    /// <summary>Without one the task runs whenever the last quest ends.</summary>
    [Authored] private RealmQuest? _targetQuest;
    [Authored] private IRealmQuestHelperTask? _task;

    public RealmQuest? TargetQuest => _targetQuest;

    public void StartTask() => _task?.Activate();

    public void CancelTask() => _task?.ClearDisposables();
}
