using Engine.Injection;
using Engine.Objects;

namespace Talvik.Time;

/// <summary>A page that stops the game which it covers.</summary>
public sealed class StandStill : Behaviour
{
    [Inject] private readonly TimeService _timeService = null!;

    protected override void OnEnabled() => _timeService.TimeScaleFactor.AddFactor(this, new(this, Factor: 0));

    protected override void OnDisabled() => _timeService.TimeScaleFactor.RemoveFactor(this, this);
}
