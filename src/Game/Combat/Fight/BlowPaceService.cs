using Engine.Loop;
using R3;
using Talvik.Common.Maths;
using Talvik.Settings;
using Talvik.Time;

namespace Talvik.Fight;

/// <summary>
/// However fast the player likes fights to run, there is always the same time to answer a great blow. Whoever lets auto-play answer needs none.
/// </summary>
public sealed class BlowPaceService : IDisposable
{
    private const float BetweenLooks = 0.1f;

    /// <summary>Real seconds in which the fight slows down, and in which it is fast again.</summary>
    private const float SlowsIn = 0.2f, HurriesIn = 0.5f;

    private readonly SettingsService _settingsService;
    private readonly BlowAnswerService _blowAnswerService;
    private readonly CombatTimeScaleService _combatTimeScaleService;
    private readonly TimeService _timeService;
    private readonly IDisposable _subscription;
    private bool _isAsked;
    private float _nextLook, _factor = 1;

    /// <summary>From the player's speed at 0 to the usual one at 1.</summary>
    private float _calm;

    public BlowPaceService(SettingsService settingsService, BlowAnswerService blowAnswerService, CombatTimeScaleService combatTimeScaleService,
        TimeService timeService)
    {
        (_settingsService, _blowAnswerService) = (settingsService, blowAnswerService);
        (_combatTimeScaleService, _timeService) = (combatTimeScaleService, timeService);
        _subscription = Observable.EveryUpdate().Subscribe(_ => Update());
    }

    public void Dispose()
    {
        _timeService.TimeScaleFactor.RemoveFactor(this, this);
        _subscription.Dispose();
    }

    private void Update()
    {
        float speed = _combatTimeScaleService.Speed;
        _nextLook -= GameTime.RealDelta;
        if (_nextLook <= 0)
            (_nextLook, _isAsked) = (BetweenLooks, speed > 1 && !_settingsService.IsAutoPlayActive
                && _blowAnswerService.Dangers.Any(static danger => danger.HasHope));
        _calm = Math.Clamp(_calm + GameTime.RealDelta / (_isAsked ? SlowsIn : -HurriesIn), 0, 1);
        float factor = speed > 1 ? float.Lerp(speed, 1, _calm) / speed : 1;
        if (factor == _factor) return;
        _factor = factor;
        _timeService.TimeScaleFactor.AddFactor(this, new MultipleSourceFactor.FactorData(this, factor));
    }
}
