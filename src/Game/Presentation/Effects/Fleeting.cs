using Engine.Content;
using Engine.Objects;

namespace Talvik.Presentation.Effects;

/// <summary>Destroys its object after a while, for effects that nobody else clears away.</summary>
public sealed class Fleeting : Behaviour
{
    [Authored] private float _seconds = 1;

    protected override void OnStarted() => Object.Destroy(_seconds);
}
