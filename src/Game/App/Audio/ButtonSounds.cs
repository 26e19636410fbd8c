using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;

namespace Talvik.Audio;

/// <summary>Gives the button on its object a sound.</summary>
public sealed class ButtonSounds : Behaviour
{
    [Authored] private AudioDefinition? _clickSound;

    /// <summary>None where widgets are only looked at.</summary>
    [Inject(Optional = true)] private readonly AudioService? _audioService;

    protected override void OnCreated()
    {
        if (_clickSound != null) Keep(Object.Get<Button>()!.Clicked.Subscribe(_ => _audioService?.PlaySFX(_clickSound)));
    }
}
