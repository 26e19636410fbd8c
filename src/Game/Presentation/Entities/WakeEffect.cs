using Engine.Content;
using Engine.Figures;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Encounters;

namespace Talvik.Presentation.Entities;

/// <summary>Makes a foe jump when the fight begins, each after a short random delay.</summary>
public sealed class WakeEffect : Behaviour
{
    private const float Latest = 0.35f;

    [Authored] private AbilityVisualEffect? _effect;
    [Authored] private AudioDefinition? _sound;

    /// <summary>Where the effect is seen.</summary>
    [Authored(Required = true)] private Transform _head = null!;

    /// <summary>How fast the body stretches.</summary>
    [Authored] private float _start = 7;

    [Inject] private readonly EncounterService _encounterService = null!;

    protected override void OnStarted() => Keep(_encounterService.ObserveEventStart.Subscribe(_ => Wake().Detach()));

    private async Task Wake()
    {
        await Wait.Seconds(GameRandom.Between(0, Latest));
        if (IsDestroyed) return;
        Object.GetBelow<Animator>()?.Push(_start);
        _sound?.CreateSourceAndPlay(Transform);
        _effect?.Copy(_head.Position, Quaternion.Identity).SetupVFX();
    }
}
