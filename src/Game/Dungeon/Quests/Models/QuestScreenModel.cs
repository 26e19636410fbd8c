using Talvik.Generation;

namespace Talvik.Quests;

/// <summary>The quests of one realm.</summary>
public sealed class QuestScreenModel
{
    public required List<QuestEntryContainerModel> QuestEntries;
    public DungeonTheme? RealmTheme;

    /// <summary>The realm's level, counted from 0.</summary>
    public int CurrentRealmLevel;
    public bool AllowClosing;
    public Action? OnCloseClicked;
}
