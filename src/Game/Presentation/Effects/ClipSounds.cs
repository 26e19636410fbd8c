using Engine.Content;
using Engine.Figures;
using Engine.Injection;
using Engine.Objects;
using Talvik.Audio;

namespace Talvik.Presentation.Effects;

/// <summary>Plays sounds at the moments that the clips of its object's figure tell, as loud wherever the figure stands.</summary>
public sealed class ClipSounds : Behaviour
{
    /// <summary>By the name of the moment, such as "thud".</summary>
    [Authored(Required = true)] private Dictionary<string, AudioDefinition> _sounds = [];

    [Inject] private readonly AudioService _audioService = null!;

    protected override void OnCreated() => Object.Get<Animator>()!.Happened += moment => _audioService.PlaySFX(_sounds.GetValueOrDefault(moment));
}
