namespace Talvik.Squad;

public sealed class SquadSaveData
{
    /// <summary>Ids of the characters, in the order of the squad.</summary>
    public List<string>? CurrentSquadMembers;
}
