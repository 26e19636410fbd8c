using Engine.Injection;
using Engine.Objects;
using Engine.Ui;

namespace Engine.Rendering;

/// <summary>A behaviour that adds sprites to every picture while it is active.</summary>
public abstract class SpritePainter : Behaviour
{
    [Inject] private readonly StageSteps _world = null!;

    private StageSteps? _steps;

    /// <param name="time">Seconds of game time.</param>
    protected internal abstract void Paint(Sprites sprites, float time);

    protected internal override void OnEnabled() => (_steps = ModelView.Around(Object)?.Steps ?? _world).Add(this);

    protected internal override void OnDisabled() => _steps?.Remove(this);
}
