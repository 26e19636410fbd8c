using Engine.Loop;
using R3;
using Talvik.Stats;
using Talvik.Time;

namespace Talvik.Fight;

/// <summary>
/// A great boss kneels, and the next card ends its fight. The game slows down until players have seen that, and plays no card meanwhile. Whoever was
/// still answering its last blow is not to give the end away; what is pressed later counts as soon as the moment is over.
/// </summary>
public sealed class LastCardService : IDisposable
{
    /// <summary>Real seconds.</summary>
    private const float Pause = 0.8f;

    /// <summary>Real seconds for which nobody has read yet that one card ends it.</summary>
    private const float Unread = 0.35f;

    /// <summary>Factor on the game's speed meanwhile.</summary>
    private const float Pace = 0.3f;

    private readonly CombatService _combatService;
    private readonly SlowMoment _moment;
    private readonly IDisposable _subscription;

    /// <summary>Who has been seen to kneel.</summary>
    private BaseStats? _seen;

    /// <summary>Who has begun to kneel last, and when.</summary>
    private (BaseStats? Boss, double At) _kneels;

    public LastCardService(CombatService combatService, TimeService timeService)
    {
        (_combatService, _moment) = (combatService, new SlowMoment(timeService));
        _subscription = Observable.EveryUpdate().Select(_ => FindKneeling()).DistinctUntilChanged().Subscribe(boss => Hold(boss).Detach());
    }

    /// <summary>Whether it is too early for that card.</summary>
    public bool IsTooEarly => FindKneeling() is { } boss && boss != _seen;

    /// <summary>Whether a press still means what came before.</summary>
    public bool IsUnread => FindKneeling() is { } boss && boss != _seen
        && (boss != _kneels.Boss || GameTime.RealSeconds < _kneels.At + Unread);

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
        _kneels = (boss, GameTime.RealSeconds);
        if (boss == null) return;
        await _moment.Play(Pace, Pause);
        _seen = boss;
    }
}
