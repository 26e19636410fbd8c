/*
 * Derives the recharge time from the owner's speed, read anew at each StartCharging, so a changed
 * speed or config value counts from the next start.
 */
using Engine.Injection;
using R3;
using Talvik.Config;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>The faster its owner, the sooner it is ready again.</summary>
public sealed class AbilityStatCooldownModule : AbilityTimedChargeModule
{
    private const float Shortest = 0.5f, WithoutCharacter = 1;

    [Inject] private readonly IConfigService _configService = null!;

    private float _speedConstant;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        Keep(_configService.ObserveConfig<CombatConfig>().Subscribe(config => _speedConstant = config.SpeedConstant));
    }

    public override void StartCharging() => Timer.StartTimer(RecastTime);

    private float RecastTime
    {
        get
        {
            if (AbilitySource.Character is not { } character) return WithoutCharacter;
            float speed = character.Stats.GetStatValue(Stat.Speed);
            // With a constant of 100, speed 50 gives 2 seconds, and speed 400 gives 0.25, raised
            // to 0.5. Speeds of 0 or less avoid the division and take the constant itself as
            // seconds.
            return speed > 0 ? Math.Max(_speedConstant / speed, Shortest) : _speedConstant;
        }
    }
}
