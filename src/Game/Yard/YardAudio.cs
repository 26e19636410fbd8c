using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Scenes;
using Talvik.Audio;

namespace Talvik.Yard;

// STAND-IN: the game's own services, whose audio follows the player from place to place.
/// <summary>Gives the yard the music of the hub, and lets its controls be heard.</summary>
public sealed class YardAudio : Behaviour, IInstaller
{
    [Authored(Required = true)] private AudioService _service = null!;
    [Authored(Required = true)] private GameAudioDefinition _music = null!;

    public void Install(Bindings bind) => bind.Value(_service);

    protected override void OnStarted() => _service.SetBackgroundMusic(_music.DefaultMusicList, _music.DefaultAmbience);
}
