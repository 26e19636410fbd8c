using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;

namespace Talvik.Audio;

/// <summary>Gives the switch on its object a sound for on and one for off.</summary>
public sealed class ToggleSounds : Behaviour
{
    [Authored] private AudioDefinition? _onSound, _offSound;
    [Inject(Optional = true)] private readonly AudioService? _audioService;

    protected override void OnCreated() =>
        Keep(Object.Get<Toggle>()!.Changed.Subscribe(isOn => _audioService?.PlaySFX(isOn ? _onSound : _offSound)));
}
