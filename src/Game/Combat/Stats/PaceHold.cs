namespace Talvik.Stats;

/// <summary>Slows a fighter and stops their cooldowns during a cutscene or another's showtime.</summary>
internal sealed class PaceHold(BaseStats stats)
{
    private Guid? _timeScale, _cooldownSpeed;

    /// <param name="pace">The factor on the time scale; none ends the hold.</param>
    public void Set(float? pace)
    {
        if (_timeScale is { } timeScale) stats.RemoveStatModifier(Stat.TimeScale, timeScale);
        if (_cooldownSpeed is { } cooldownSpeed) stats.RemoveStatModifier(Stat.AbilityCooldownSpeed, cooldownSpeed);
        _timeScale = pace == null ? null : stats.AddStatModifier(Stat.TimeScale, pace.Value, isMultiplier: true, modifyBase: true);
        _cooldownSpeed = pace == null ? null : stats.AddStatModifier(Stat.AbilityCooldownSpeed, 0, isMultiplier: true, modifyBase: true);
    }
}
