using Engine.Ui;
using R3;
using Talvik.Common.Services;
using Talvik.Encounters;

namespace Talvik.Quests;

/// <summary>Counts each room that can further it when the room's fight is over.</summary>
public abstract class RoomObjective : IQuestObjective
{
    public Sprite? ObjectiveIcon => null;

    public Observable<float> ObserveProgress() => ObserveDone(InjectionUtils.GetContainer().Resolve<EncounterService>())
        .WhereNotNull().DistinctUntilChanged() // a room may say more than once that its fight is over
        .Where(CanProgress).Select(static _ => 1f);

    /// <summary>Tells the room in which all was done that counts, and none until then.</summary>
    protected virtual Observable<EncounterConfig?> ObserveDone(EncounterService encounters) => encounters.CurrentEncounter.CombineLatest(
        encounters.ObserveEventComplete, static (room, isComplete) => isComplete ? room : null);

    public abstract bool CanProgress(EncounterConfig config);
    public abstract string GenerateObjectiveText(float maxValue);
    public virtual string Whereabouts => "The map shows what waits behind each door";
}
