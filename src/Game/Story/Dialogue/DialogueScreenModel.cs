using Engine.Ui;
using Talvik.Audio;
using Talvik.Entities;

namespace Talvik.Dialogue;

/// <summary>A line of a dialogue, as the player sees and hears it.</summary>
public sealed class DialogueScreenModel
{
    public DialogueScreenModel()
    {
    }

    public DialogueScreenModel(DialogueNode node, EntityConfig? speaker, bool firstDialogue, bool autoSkip)
    {
        PartyDialogue = speaker?.IsCharacter == true;
        SpeakerName = speaker?.Name;
        SpeakerSprite = speaker?.Icon;
        SpeakerDialogue = node.Text;
        SpeakerAudio = node.Audio;
        Picture = node.Picture;
        FirstDialogue = firstDialogue;
        MoreDialogue = node.ConnectingIDs.Count > 0;
        AutoSkip = autoSkip;
    }

    /// <summary>A hero speaks: the portrait stands on the party's side.</summary>
    public bool PartyDialogue;
    public string? SpeakerName;
    public string SpeakerDialogue = "";
    public Sprite? SpeakerSprite;
    public AudioDefinition? SpeakerAudio;
    public Sprite? Picture;

    /// <summary>The first line of a dialogue, which stays a little longer.</summary>
    public bool FirstDialogue;
    public bool MoreDialogue;

    /// <summary>Belongs into the small box.</summary>
    public bool IsSmall;

    /// <summary>The player may go on meanwhile, and can still read it then.</summary>
    public bool LetsGoOn;

    /// <summary>Goes on by itself after a while.</summary>
    public bool AutoSkip;

    /// <summary>Called when all letters have appeared.</summary>
    public Action? OnAnimationFinished;
    public Action? OnContinuePressed;
}
