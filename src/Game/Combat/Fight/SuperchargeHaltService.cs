using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Settings;
using Talvik.Time;

namespace Talvik.Fight;

/// <summary>
/// A supercharge was saved up for several rooms. The fight holds still until everybody has seen whose it is, and once more when it strikes.
/// </summary>
public sealed class SuperchargeHaltService : IDisposable
{
    /// <summary>Real seconds, and those for players who are in a hurry.</summary>
    private const float Usual = 0.6f, Hurried = 0.35f;

    /// <summary>Factor on the game's speed meanwhile. Whoever casts already begins to, while a showtime all but stops everybody else.</summary>
    private const float Pace = 0.45f;

    private readonly SlowMoment _halt, _strike;
    private readonly IDisposable _subscriptions;

    /// <summary>Has yet to strike.</summary>
    private Ability? _awaited;

    public SuperchargeHaltService(CombatService combatService, SettingsService settingsService, TimeService timeService)
    {
        (_halt, _strike) = (new SlowMoment(timeService), new SlowMoment(timeService));
        _subscriptions = Disposable.Combine(
            combatService.ObserveShowTimeInstance.DistinctUntilChanged().Subscribe(now =>
            {
                _halt.End();
                if (now is not { Ability.Type: AbilityType.SuperchargeAbility, Stats: not null }) return;
                _awaited = now.Ability;
                Play(_halt);
            }),
            combatService.OnHealthChanged.Where(change => change.IsSuperchargeHit && change.Source.Ability == _awaited).Subscribe(_ =>
            {
                _awaited = null;
                Play(_strike);
            }));

        void Play(SlowMoment moment) => moment.Play(Pace, settingsService.IsHurried ? Hurried : Usual).Detach();
    }

    public void Dispose()
    {
        _subscriptions.Dispose();
        _halt.End();
        _strike.End();
    }
}
