using Engine.Ui;
using Engine.Values;
using Talvik.Entities;

namespace Talvik.Barks;

/// <summary>Somebody in the scene who can call out. Two of the same kind are two speakers.</summary>
public sealed class SpeakerDefinition(string id, Sprite? icon, Colour colour, EntityTag[] speakerTags)
{
    public string Id => id;
    public Sprite? Icon => icon;
    public Colour SpeakerColour => colour;
    public EntityTag[] SpeakerTags => speakerTags;
}
