using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>A telegraph: it lies where an ability will land, fills during the cast time, and stays until the ability has landed.</summary>
public abstract class AbilityVisualEffectSign : AbilityVisualEffect
{
    /// <summary>None before it begins and once it is over.</summary>
    private LandingClock? _clock;

    /// <summary>It steps back, for the player is asked about something more urgent.</summary>
    public bool IsQuiet { get; set; }

    /// <summary>Ends the telegraph, which is removed after its linger time.</summary>
    public void TriggerAbility()
    {
        _clock = null;
        Object.Destroy(LingerTime);
    }

    protected override void OnFrame()
    {
        if (_clock is not { } clock) return;
        if (clock.Ability is { Phase: AbilityPhase.Casting, TargetModule: { FollowsTarget: true } aim }) Follow(aim.TargetPosition);
        Fill(clock.Progress);
        if (clock.HasEnded || IsCalledOff) TriggerAbility();
    }

    /// <summary>A telegraph around its own caster warns the caster's opponents.</summary>
    private protected override BaseStats? ColouredAfter => AbilityTarget == AbilitySource?.Stats ? null : AbilityTarget;

    /// <param name="place">Where the ability will land now that its target has moved.</param>
    private protected virtual void Follow(Vector3 place) => Transform.Position = place;

    private protected virtual bool IsCalledOff => false;

    /// <param name="share">0 at the beginning of the cast, 1 at its end.</param>
    private protected abstract void Fill(float share);

    /// <summary>Starts the sign. Call it after its size is set.</summary>
    private protected void Begin(LandingClock clock)
    {
        _clock = clock;
        if (AbilityPlace() is { } place) Transform.Position = place;
        Fill(0);
    }
}
