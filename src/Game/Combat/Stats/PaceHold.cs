namespace Talvik.Stats;

/// <summary>Slows a fighter and stops their cooldowns, as long as something lasts that is not theirs.</summary>
internal sealed class PaceHold(BaseStats stats)
{
    private Guid? _timeScale, _cooldownSpeed;

    /// <param name="pace">0 stands still, 1 is as ever; none when it is over.</param>
    public void Set(float? pace)
    {
        if (_timeScale is { } timeScale) stats.RemoveStatModifier(Stat.TimeScale, timeScale);
        if (_cooldownSpeed is { } cooldownSpeed) stats.RemoveStatModifier(Stat.AbilityCooldownSpeed, cooldownSpeed);
        _timeScale = pace == null ? null : stats.AddStatModifier(Stat.TimeScale, pace.Value, isMultiplier: true, modifyBase: true);
        _cooldownSpeed = pace == null ? null : stats.AddStatModifier(Stat.AbilityCooldownSpeed, 0, isMultiplier: true, modifyBase: true);
    }
}
