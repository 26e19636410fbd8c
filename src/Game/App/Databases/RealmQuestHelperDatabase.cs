using Talvik.Common.Data;
using Talvik.Tutorials;

namespace Talvik.Databases;

/// <summary>Those who help with realm quests.</summary>
public sealed class RealmQuestHelperDatabase : Database<RealmQuestHelper>;
