namespace Talvik.Characters.Stats;

/// <summary>Slows a fighter and stops their cooldowns, as long as something lasts that is not theirs.</summary>
internal sealed class PaceHold(BaseStats stats)
{
    private Guid? _timeScale, _cooldownSpeed;

    /// <param name="pace">0 stands still, 1 is as ever. Takes the place of the pace before.</param>
    public void Begin(float pace)
    {
        End();
        _timeScale = stats.AddStatModifier(Stat.TimeScale, pace, isMultiplier: true, modifyBase: true);
        _cooldownSpeed = stats.AddStatModifier(Stat.AbilityCooldownSpeed, 0, isMultiplier: true, modifyBase: true);
    }

    public void End()
    {
        if (_timeScale is { } timeScale) stats.RemoveStatModifier(Stat.TimeScale, timeScale);
        if (_cooldownSpeed is { } cooldownSpeed) stats.RemoveStatModifier(Stat.AbilityCooldownSpeed, cooldownSpeed);
        _timeScale = _cooldownSpeed = null;
    }
}
