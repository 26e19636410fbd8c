using Engine.Loop;
using R3;
using Talvik.Stats;
using Talvik.Time;

namespace Talvik.Fight;

/// <summary>
/// A great boss kneels, and the next card ends its fight. The game slows down until players have seen that, and takes no press meanwhile: whoever was
/// still answering its last blow is not to give the end away.
/// </summary>
public sealed class LastCardService : IDisposable
{
    /// <summary>Real seconds.</summary>
    private const float Pause = 0.8f;

    /// <summary>Factor on the game's speed meanwhile.</summary>
    private const float Pace = 0.3f;

    private readonly CombatService _combatService;
    private readonly SlowMoment _moment;
    private readonly IDisposable _subscription;

    /// <summary>Who has been seen to kneel.</summary>
    private BaseStats? _seen;

    public LastCardService(CombatService combatService, TimeService timeService)
    {
        (_combatService, _moment) = (combatService, new SlowMoment(timeService));
        _subscription = Observable.EveryUpdate().Select(_ => FindKneeling()).DistinctUntilChanged().Subscribe(boss => Hold(boss).Detach());
    }

    /// <summary>Whether it is too early for that card.</summary>
    public bool IsTooEarly => FindKneeling() is { } boss && boss != _seen;

    public void Dispose()
    {
        _subscription.Dispose();
        _moment.End();
    }

    /// <summary>Who waits for that card. Asked all the time, so it uses no memory.</summary>
    private BaseStats? FindKneeling() => Array.Find(_combatService.ActiveEnemies, static foe => foe.AwaitsCard);

    private async Task Hold(BaseStats? boss)
    {
        _moment.End();
        _seen = null;
        if (boss == null) return;
        await _moment.Play(Pace, Pause);
        _seen = boss;
    }
}
