using Engine.Content;
using Talvik.Audio;
using Talvik.Dialogue;

namespace Talvik.Animatics;

/// <summary>What is heard and read during one picture of an animatic.</summary>
public sealed class AnimaticStage
{
    public AudioDefinition? Audio;

    /// <summary>Seconds from the start of the stage to its sound.</summary>
    [Authored(Min = 0)] public float AudioDelay;

    /// <summary>Without one the stage lasts a single frame.</summary>
    public DialogueGraph? DialogueGraph;

    /// <summary>Seconds after which the words make way for the picture. With 0 they stay as long as it does.</summary>
    [Authored(Min = 0)] public float DialogueSeconds;
}
