using Engine.Content;
using Talvik.Quests;

namespace Talvik.Chests;

/// <summary>The squad's photo after a victory or a defeat.</summary>
public sealed class DungeonResultAnimationModel
{
    public bool Cleared;

    /// <summary>Where to look for somebody who should be in the photo. Empty if there is no trace of anybody.</summary>
    public string Missing = "";

    /// <summary>What the squad has found out about the story, which matters more. Mostly empty.</summary>
    public string Clue = "";

    /// <summary>The bodies of the party's members, in party order.</summary>
    public List<Template> CharacterTemplates = [];

    /// <summary>The realm quest of the run, if there is one.</summary>
    public List<QuestEntryContainerModel> Quests = [];
    public Action? OnFinished;
}
