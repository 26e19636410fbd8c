/*
 * Holds a factor of 0 on the game's time scale while enabled, under itself as key, so disabling
 * removes just its own.
 */
using Engine.Injection;
using Engine.Objects;
using Talvik.Time;

namespace Talvik.Screens.Run;

/// <summary>Stops the game while a page covers it.</summary>
public sealed class StandStill : Behaviour
{
    [Inject] private readonly TimeService _timeService = null!;

    protected override void OnEnabled() => _timeService.TimeScaleFactor.AddFactor(this, new(this, Factor: 0));

    protected override void OnDisabled() => _timeService.TimeScaleFactor.RemoveFactor(this, this);
}
