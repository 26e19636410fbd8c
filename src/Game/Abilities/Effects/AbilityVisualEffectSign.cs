using Engine.Loop;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>A telegraph: it lies where an ability will land, fills during the cast time, and stays until the ability has landed.</summary>
public abstract class AbilityVisualEffectSign : AbilityVisualEffect
{
    private readonly Timer _cast = new();
    private bool _runs;
    private double _delay;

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
        if ((_cast.IsDone && HasLanded) || IsCalledOff || Ability is { WasCalledOff: true } or { IsDestroyed: true }) TriggerAbility();
    }

    public bool IsOver => !_runs;

    /// <summary>A blow may wait for a hero who is on the way to stop it. Of several in a row each comes as much later than the first as its sign.</summary>
    private bool HasLanded => Ability?.Phase != AbilityPhase.Casting && SecondsLeft <= 0;

    /// <summary>Until the ability lands here. Below zero it has.</summary>
    internal double SecondsLeft => Ability is not { } ability ? 0
        : _delay + (ability.Phase == AbilityPhase.Casting ? ability.RemainingCharge : ability.FiredAt - GameTime.Seconds);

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
        _delay = GameTime.Seconds - ability.BegunAt;
        if (AbilityPlace() is { } place) Transform.Position = place;
        Fill(0);
        _runs = true;
    }
}
