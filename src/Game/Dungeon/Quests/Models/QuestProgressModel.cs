using Engine.Ui;

namespace Talvik.Quests;

/// <summary>What every view of a quest shows: what is asked, and how much of it is done.</summary>
public abstract class QuestProgressModel(RealmQuest? quest, float progress)
{
    public string Objective = quest?.QuestObjectiveText ?? "";
    public Sprite? ObjectiveIcon = quest?.QuestObjectiveIcon;
    public string Whereabouts = quest?.Objective.Whereabouts ?? "";
    public float CurrentValue = quest == null ? 0 : progress;
    public float TargetValue = quest?.TargetValue ?? 0;

    public string ProgressText => TextOf(CurrentValue);

    /// <summary>Such as "2/5". Fractions are dropped, and so is what lies beyond the target.</summary>
    public string TextOf(float progress) => $"{(int)Math.Min(progress, TargetValue)}/{(int)TargetValue}";
}

/// <summary>Tells on entering a room that the quest can be furthered there.</summary>
public sealed class QuestBannerModel(RealmQuest quest, float progress) : QuestProgressModel(quest, progress);

/// <summary>The quest's button during a run.</summary>
public sealed class HudQuestTrackerModel(RealmQuest? quest, float progress) : QuestProgressModel(quest, progress)
{
    public bool HasQuest = quest != null;
    public Action? OnClicked;
}
