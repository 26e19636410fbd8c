using Engine.Injection;
using Engine.Objects;
using Engine.Ui;

namespace Engine.Rendering;

/// <summary>A behaviour that adds sprites to every picture while it is active.</summary>
public abstract class SpritePainter : Behaviour
{
    [Inject] private readonly StageHand _world = null!;

    private StageHand? _hand;

    /// <param name="time">Seconds of game time.</param>
    protected internal abstract void Paint(Sprites sprites, float time);

    protected internal override void OnEnabled() => (_hand = ModelView.Around(Object)?.Hand ?? _world).Add(this);

    protected internal override void OnDisabled() => _hand?.Remove(this);
}
