using Talvik.Common.Data;

namespace Talvik.Tutorials;

/// <summary>The helpers that guide players through realm quests.</summary>
public sealed class RealmQuestHelperDatabase : Database<RealmQuestHelper>;
