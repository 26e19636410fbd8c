using Engine.Content;
using Talvik.Quests;

namespace Talvik.Chests;

/// <summary>The squad's photo after a victory or a defeat.</summary>
public sealed class DungeonResultAnimationModel
{
    public bool Cleared;

    /// <summary>What the squad has found out about the story. Mostly empty: then the photo has a joke.</summary>
    public string Clue = "";

    /// <summary>The bodies of the party's members, in party order.</summary>
    public List<Template> CharacterTemplates = [];

    /// <summary>How often the realm had been beaten: everybody stands elsewhere each time.</summary>
    public int Arrangement;

    /// <summary>The realm quest of the run, if there is one.</summary>
    public List<QuestEntryContainerModel> Quests = [];
    public Action? OnFinished;
}
