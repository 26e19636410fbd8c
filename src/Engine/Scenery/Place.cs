using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Rendering;

namespace Engine.Scenery;

/// <summary>Gives its scene its light, and its figures the lamps around this object.</summary>
public sealed class Place : Behaviour
{
    [Authored(Required = true)] private Lighting _light = null!;

    [Inject] private readonly Stage _stage = null!;
    [Inject] private readonly StageHand _hand = null!;

    /// <summary>A copy of its own for everybody: fights change the stage's.</summary>
    public Lighting Light => _light.Copy();

    protected internal override void OnEnabled()
    {
        _stage.Light = Light;
        _hand.Middle = Transform.Position;
    }
}
