namespace Talvik.Summons;

public sealed class SummonSaveData
{
    /// <summary>All zeros for none.</summary>
    public Guid CurrentSummon;
    public List<SummonStateSaveData>? SummonStates;
}

public sealed class SummonStateSaveData
{
    public Guid Id;
    public bool Unlocked;
    public bool Seen;
}
