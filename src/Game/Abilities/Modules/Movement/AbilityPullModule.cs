using Engine.Content;
using Talvik.Common.Maths;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Draws the targets towards the caster.</summary>
public sealed class AbilityPullModule : AbilityModule
{
    /// <summary>Seconds before the pull.</summary>
    [Authored] private float _delay;
    [Authored] private float _pullAmount;

    /// <summary>Seconds that the pull takes; 0 moves the targets at once.</summary>
    [Authored] private float _pullDuration = 0.3f;

    /// <summary>Pulls targets nearer by the amount. When off, they are pulled until the amount is their distance from the caster.</summary>
    [Authored] private bool _relativePull = true;

    public override void Activate(BaseStats[] targets) => ServeAfter(_delay, targets, target =>
    {
        var (from, caster) = (target.Transform.Position, AbilitySource.Transform.Position);
        var direction = (caster - from).SafeNormalise();
        var end = _relativePull ? from + direction * _pullAmount : (caster - direction * _pullAmount).WithY(from.Y);
        if (_relativePull || Vector3.Distance(from, end) >= _pullAmount) Push.Launch(target, end, _pullDuration);
    });
}
