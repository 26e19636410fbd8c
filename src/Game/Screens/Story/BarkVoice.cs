using Engine.Content;
using Talvik.Audio;
using Talvik.Entities;

namespace Talvik.Screens.Story;

/// <summary>A way of speaking, shared by all who sound alike.</summary>
public sealed class BarkVoice
{
    /// <summary>Speakers with one of these tags have this voice. Without tags it is the voice of everybody else.</summary>
    public EntityTag[] Speakers = [];
    [Authored(Required = true)] public AudioDefinition Talk = null!;

    /// <summary>Heard when the line ends with a question mark.</summary>
    [Authored(Required = true)] public AudioDefinition Ask = null!;

    public bool BelongsTo(EntityTag[] speaker) => Speakers.Length == 0 || Speakers.Intersect(speaker).Any();
}
