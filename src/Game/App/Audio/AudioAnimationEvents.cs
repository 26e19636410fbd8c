using Engine.Content;
using Engine.Figures;
using Engine.Objects;

namespace Talvik.Audio;

/// <summary>Plays sounds at the events of the clips of its object's figure.</summary>
public sealed class AudioAnimationEvents : Behaviour
{
    /// <summary>The sound of each event, by the event's name, such as "thud".</summary>
    [Authored(Required = true)] private Dictionary<string, AudioDefinition> _sounds = [];

    /// <summary>A positional sound moves and stops with this object; a flat one rings out even if the object is hidden.</summary>
    public void PlayAudio(AudioDefinition audio) => audio.CreateSourceAndPlay(audio.SpacialBlend > 0 ? Transform : null);

    protected override void OnCreated() => Object.Get<Animator>()!.Happened += name =>
    {
        if (_sounds.TryGetValue(name, out var sound)) PlayAudio(sound);
    };
}
