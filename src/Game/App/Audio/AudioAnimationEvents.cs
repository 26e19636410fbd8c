using Engine.Objects;

namespace Talvik.Audio;

/// <summary>Lets animation clips play sounds where the animated object is.</summary>
public sealed class AudioAnimationEvents : Behaviour
{
    public void PlayAudio(AudioDefinition audio) => audio.CreateSourceAndPlay(Transform);
}
