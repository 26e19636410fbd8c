using Engine.Content;
using Talvik.Roster;

namespace Talvik.TowerTrials;

/// <summary>The floors of the clock tower.</summary>
public sealed class TowerTrialsDefinition : Asset
{
    /// <summary>From the ground up. Beyond the last floor, that one is played again.</summary>
    public List<TowerTrialFloor> TowerFloors = [];
}

public struct TowerTrialFloor
{
    public static readonly TowerTrialFloor DEFAULT = new() { RoomID = "" };

    /// <summary>The power level of the floor's foes.</summary>
    public int PowerLevel;

    /// <summary>The clique that one of the floor's foes has.</summary>
    public ElementalType? FloorType;

    /// <summary>The asset name of the room definition that is played.</summary>
    [Authored(Required = true)] public string RoomID;
}
