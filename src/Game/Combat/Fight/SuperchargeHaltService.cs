using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Settings;
using Talvik.Time;

namespace Talvik.Fight;

/// <summary>A supercharge was saved up for several rooms. The fight holds still until everybody has seen whose it is, and then it strikes.</summary>
public sealed class SuperchargeHaltService : IDisposable
{
    /// <summary>Real seconds, and those for players who are in a hurry.</summary>
    private const float Usual = 0.6f, Hurried = 0.35f;

    /// <summary>Factor on the game's speed meanwhile. Whoever casts already begins to, while a showtime all but stops everybody else.</summary>
    private const float Pace = 0.45f;

    private readonly SlowMoment _halt;
    private readonly IDisposable _subscription;

    public SuperchargeHaltService(CombatService combatService, SettingsService settingsService, TimeService timeService)
    {
        _halt = new SlowMoment(timeService);
        _subscription = combatService.ObserveShowTimeInstance.DistinctUntilChanged().Subscribe(now =>
        {
            _halt.End();
            if (now is { Ability.Type: AbilityType.SuperchargeAbility, Stats: not null })
                _halt.Play(Pace, settingsService.IsHurried ? Hurried : Usual).Detach();
        });
    }

    public void Dispose()
    {
        _subscription.Dispose();
        _halt.End();
    }
}
