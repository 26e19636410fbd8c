using Engine.Loop;
using R3;
using Talvik.Settings;
using Talvik.Time;

namespace Talvik.Fight;

/// <summary>
/// The blow that ends an ordinary fight is seen to do so: the game slows down for it. Bosses fall in a way of their own.
/// </summary>
public sealed class LastBlowService : IDisposable
{
    /// <summary>Real seconds, and those for players who are in a hurry.</summary>
    private const float Usual = 0.45f, Hurried = 0.2f;

    /// <summary>Factor on the game's speed meanwhile.</summary>
    private const float Pace = 0.35f;

    private readonly SlowMoment _moment;
    private readonly IDisposable _subscription;

    public LastBlowService(CombatService combatService, SettingsService settingsService, TimeService timeService)
    {
        _moment = new SlowMoment(timeService);
        _subscription = combatService.ObserveLastBlow.Subscribe(_ =>
        {
            combatService.ClearShowTime(); // nobody else has to wait for this one any more
            _moment.Play(Pace, settingsService.IsHurried ? Hurried : Usual).Detach();
        });
    }

    public void Dispose()
    {
        _subscription.Dispose();
        _moment.End();
    }
}
