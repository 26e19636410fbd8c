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

    public Lighting Light => _light;

    protected internal override void OnEnabled()
    {
        _stage.Light = _light.Copy();
        _hand.Middle = Transform.Position;
    }
}
