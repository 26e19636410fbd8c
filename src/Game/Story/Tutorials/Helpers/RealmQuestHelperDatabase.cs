using Talvik.Common.Data;

namespace Talvik.Tutorials;

/// <summary>Those who help with realm quests.</summary>
public sealed class RealmQuestHelperDatabase : Database<RealmQuestHelper>;
