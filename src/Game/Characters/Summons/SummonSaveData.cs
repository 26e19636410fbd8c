namespace Talvik.Summons;

public sealed class SummonSaveData
{
    /// <summary>Id of the equipped summon; all zeros for none.</summary>
    public Guid CurrentSummon;
    public List<SummonStateSaveData>? SummonStates;
}

public sealed class SummonStateSaveData
{
    public Guid Id;
    public bool Unlocked;
    public bool Seen;
}
