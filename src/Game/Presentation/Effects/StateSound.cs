using Engine.Content;
using Engine.Figures;
using Engine.Objects;
using Talvik.Audio;

namespace Talvik.Presentation.Effects;

/// <summary>Plays a sound whenever the figure of its object enters a state, such as a door that opens.</summary>
public sealed class StateSound : Behaviour
{
    /// <summary>Name of the figure's state.</summary>
    [Authored(Required = true)] private string _state = "";
    [Authored(Required = true)] private AudioDefinition _sound = null!;

    protected override void OnStarted() => Object.Get<Animator>()!.States.Entered += state =>
    {
        if (state.Name == _state) _sound.CreateSourceAndPlay(Transform);
    };
}
