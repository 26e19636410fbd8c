using Engine.Content;
using Talvik.Audio;
using Talvik.Common.Data;
using Talvik.Entities;

namespace Talvik.Dialogue;

/// <summary>Who says what after what.</summary>
public sealed class DialogueGraph : Asset
{
    public List<DialogueNode> Nodes = [];

    public DialogueNode? GetNode(Guid id) => Nodes.Find(node => node.ID.Equals(id));
}

/// <summary>A line, or a fork that asks whether somebody is in the squad.</summary>
public sealed class DialogueNode
{
    public SerializableGuid ID;
    public string Text = "";
    public AudioDefinition? Audio;

    /// <summary>Where it goes on. At a fork the first way is for yes, the second for no.</summary>
    public List<SerializableGuid> ConnectingIDs = [];

    /// <summary>Anybody of the party says it.</summary>
    public bool AnyPartySpeaker;

    /// <summary>Who says it, or whom the fork asks for.</summary>
    public EntityConfig? Speaker;
    public DialogueNodeType NodeType;
    public bool IsStartingNode;

    /// <summary>In the author's drawing.</summary>
    public Vector2 Position;

    /// <summary>Where it goes on. A single way is taken whatever the answer is.</summary>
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
