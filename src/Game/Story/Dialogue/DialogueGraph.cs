using Engine.Content;
using Engine.Ui;
using Talvik.Audio;
using Talvik.Common.Data;
using Talvik.Entities;

namespace Talvik.Dialogue;

/// <summary>A conversation: lines and forks, linked by their ids.</summary>
public sealed class DialogueGraph : Asset
{
    public List<DialogueNode> Nodes = [];

    /// <summary>
    /// They are shown in a small box that hides nothing of what they speak of: beside the cards, which can be pressed, of a fight that stands
    /// still, and at the very top of the courtyard.
    /// </summary>
    public bool IsSmall;

    /// <summary>
    /// The player may go on while they are spoken, and can still read them on the way. Lines about a fight that do not say so tell what is better
    /// not pressed.
    /// </summary>
    public bool LetsGoOn;

    /// <summary>Whoever begins stands on the left, as large as life: needs no picture, and all others answer from the right.</summary>
    public bool IsMeeting;

    /// <summary>What is said in its place to a squad that comes back and has heard it.</summary>
    public DialogueGraph? NextTime;

    public DialogueNode? GetNode(Guid id) => Nodes.Find(node => node.ID.Equals(id));
}

/// <summary>A line, or a fork that asks whether somebody is in the squad.</summary>
public sealed class DialogueNode
{
    public SerializableGuid ID;
    public string Text = "";
    public AudioDefinition? Audio;

    /// <summary>The nodes that follow. At a fork the first is for yes, the second for no.</summary>
    public List<SerializableGuid> ConnectingIDs = [];

    /// <summary>What the line speaks of, shown between the speakers.</summary>
    public Sprite? Picture;

    /// <summary>Any member of the party may say the line.</summary>
    public bool AnyPartySpeaker;

    /// <summary>The line's speaker, or the hero whose presence a fork tests.</summary>
    public EntityConfig? Speaker;
    public DialogueNodeType NodeType;
    public bool IsStartingNode;

    /// <summary>The node's position in the author's graph.</summary>
    public Vector2 Position;

    /// <summary>The id of the next node. A single connection is taken whatever the value is.</summary>
    public Guid? Evaluate(bool value) => ConnectingIDs.Count switch
    {
        0 => default(Guid?),
        1 => ConnectingIDs[0],
        _ => ConnectingIDs[value ? 0 : 1],
    };
}

public enum DialogueNodeType
{
    Dialogue = 0,
    HasSpeaker = 1,
}
