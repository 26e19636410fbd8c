namespace Talvik.Quests;

public enum QuestState
{
    /// <summary>Belongs to a realm level that is still to come.</summary>
    Hidden = 0,
    Active = 1,

    /// <summary>Fulfilled, and waits to be claimed.</summary>
    Complete = 2,
    Claimed = 3,
}
