using Engine.Content;
using Engine.Objects;
using Engine.Sound;

namespace Talvik.Yard;

/// <summary>Plays a piece of music or an ambience as long as its object is there.</summary>
public sealed class YardMusic : Behaviour
{
    [Authored(Required = true)] private AudioClip _clip = null!;

    protected override void OnStarted() => Object.Get<AudioSource>()!.Play(_clip);
}
