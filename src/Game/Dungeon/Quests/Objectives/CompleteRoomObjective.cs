using Engine.Content;
using R3;
using Talvik.Chests;
using Talvik.Common.Services;
using Talvik.Encounters;

namespace Talvik.Quests;

/// <summary>Counts finished rooms of one kind.</summary>
public sealed class CompleteRoomObjective : RoomObjective
{
    /// <summary>The kind of room that counts.</summary>
    [Authored] private EncounterType _roomType;

    public override string Whereabouts => _roomType == EncounterType.Boss ? KillEnemyObjective.AtTheEnd : base.Whereabouts;

    public override bool CanProgress(EncounterConfig config) => config.Type == _roomType;

    /// <summary>A treasure is won when its chest opens, not when its guard falls.</summary>
    protected override Observable<EncounterConfig?> ObserveDone(EncounterService encounters) => _roomType != EncounterType.Treasure
        ? base.ObserveDone(encounters)
        : InjectionUtils.GetContainer().Resolve<ChestService>().ObserveChestOpened.Select(_ => encounters.CurrentEncounterValue);

    public override string GenerateObjectiveText(float maxValue) =>
        FormattableString.Invariant($"Complete {maxValue} {_roomType} Room{(maxValue > 1 ? "s" : "")}");
}
