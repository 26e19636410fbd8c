using Engine.Ui;
using R3;
using Talvik.Encounters;

namespace Talvik.Quests;

/// <summary>Something that a quest counts.</summary>
public interface IQuestObjective
{
    /// <summary>Each value is added to what was reached.</summary>
    Observable<float> ObserveProgress();

    /// <summary>Whether it can be furthered in this room.</summary>
    bool CanProgress(EncounterConfig config);

    string GenerateObjectiveText(float maxValue);

    /// <summary>Tells during a run where to look.</summary>
    string Whereabouts { get; }
    Sprite? ObjectiveIcon { get; }
}
