using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.UI;

namespace Talvik.Audio;

/// <summary>Plays a sound when the screen on its object begins to leave.</summary>
public sealed class LeavingSound : Behaviour
{
    [Authored(Required = true)] private AudioDefinition _sound = null!;
    [Inject(Optional = true)] private readonly AudioService? _audioService;

    protected override void OnCreated() => Keep(Object.Get<ScreenMotion>()!.Leaving.Subscribe(_ => _audioService?.PlaySFX(_sound)));
}
