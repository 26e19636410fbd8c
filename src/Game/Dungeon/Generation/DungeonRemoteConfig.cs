/*
 * Holds optional numbers for a realm's layout, from branch counts and lengths to special rooms and
 * power levels, each bound to a string key by its attribute. Since the fields are nullable, a
 * missing value stays distinct from a zero.
 */
using Talvik.RemoteConfig;

namespace Talvik.Generation;

/// <summary>Changed rules for the layout of a realm.</summary>
public sealed class DungeonRemoteConfig : AbstractRemoteConfig<DungeonRemoteConfig, DungeonDefinition>
{
    public string? Id;
    /// <summary>
    /// The key is a literal, so renaming the field does not change it.
    /// </summary>
    [RemoteConfigValue("MinBranches")] public int? MinBranches;
    [RemoteConfigValue("MaxBranches")] public int? MaxBranches;
    [RemoteConfigValue("MinBranchLength")] public int? MinBranchLength;
    [RemoteConfigValue("MaxBranchLength")] public int? MaxBranchLength;
    [RemoteConfigValue("MaxBranchesPerRoom")] public int? MaxBranchesPerRoom;
    [RemoteConfigValue("MinSpecialRooms")] public int? MinSpecialRooms;
    [RemoteConfigValue("MaxSpecialRooms")] public int? MaxSpecialRooms;
    [RemoteConfigValue("MinBranchPowerLevel")] public int? MinBranchPowerLevel;
    [RemoteConfigValue("MaxBranchPowerLevel")] public int? MaxBranchPowerLevel;
    [RemoteConfigValue("PowerLevelScaling")] public List<int>? PowerLevelScaling;
}
