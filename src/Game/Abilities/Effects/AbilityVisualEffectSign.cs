using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>A telegraph: it lies where an ability will land, and fills during the cast time.</summary>
public abstract class AbilityVisualEffectSign : AbilityVisualEffect
{
    private readonly Timer _cast = new();
    private bool _runs;

    /// <summary>It steps back, for the player is asked about something more urgent.</summary>
    public bool IsQuiet { get; set; }

    /// <summary>Ends the telegraph, which is removed after its linger time.</summary>
    public void TriggerAbility()
    {
        _runs = false;
        Object.Destroy(LingerTime);
    }

    protected override void OnFrame()
    {
        if (!_runs) return;
        _cast.Update(1);
        if (Ability is { Phase: AbilityPhase.Casting, TargetModule: { FollowsTarget: true } aim }) Follow(aim.TargetPosition);
        Fill(_cast.Progress);
        if (_cast.IsDone || IsCalledOff || Ability is { WasCalledOff: true } or { IsDestroyed: true }) TriggerAbility();
    }

    private protected bool IsOver => !_runs;

    /// <summary>A telegraph around its own caster warns the caster's opponents.</summary>
    private protected override BaseStats? ColouredAfter => AbilityTarget == AbilitySource?.Stats ? null : AbilityTarget;

    /// <param name="place">Where the ability will land now that its target has moved.</param>
    private protected virtual void Follow(Vector3 place) => Transform.Position = place;

    private protected virtual bool IsCalledOff => false;

    /// <param name="share">0 at the beginning of the cast, 1 at its end.</param>
    private protected abstract void Fill(float share);

    /// <summary>Starts the sign. Call it after its size is set.</summary>
    private protected void Begin(Ability ability)
    {
        _cast.StartTimer(ability.CastTime);
        if (AbilityPlace() is { } place) Transform.Position = place;
        Fill(0);
        _runs = true;
    }
}
