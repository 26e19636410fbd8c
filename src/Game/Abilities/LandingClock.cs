using Engine.Loop;

namespace Talvik.Abilities;

/// <summary>
/// Counts down until the present cast of an ability lands at one of its places. Of several in a row each comes as much later as it was announced.
/// </summary>
internal sealed class LandingClock(Ability ability)
{
    private readonly double _begun = GameTime.Seconds, _delay = GameTime.Seconds - ability.BegunAt;
    private readonly float _castTime = ability.CastTime;

    public Ability Ability => ability;

    /// <summary>The part of the cast time that has passed, from 0 to 1.</summary>
    public float Progress => _castTime > 0 ? (float)Math.Min(1, (GameTime.Seconds - _begun) / _castTime) : 1;

    /// <summary>Below zero it has landed.</summary>
    public double SecondsLeft => _delay + (ability.Phase == AbilityPhase.Casting ? ability.RemainingCharge : ability.FiredAt - GameTime.Seconds);

    /// <summary>It has landed, or never will. A cast may wait for a hero who is on the way to stop it.</summary>
    public bool HasEnded =>
        (Progress >= 1 && ability.Phase != AbilityPhase.Casting && SecondsLeft <= 0) || ability.WasCalledOff || ability.IsDestroyed;
}
