using R3;
using Talvik.Common.Maths;
using Talvik.Encounters;
using Talvik.Parties;
using Talvik.Settings;

namespace Talvik.Time;

/// <summary>
/// Lets fights run as fast as the player likes: from the first room of a run to the end of the last, while anybody is alive.
/// </summary>
public sealed class CombatTimeScaleService : IDisposable
{
    private readonly TimeService _timeService;
    private readonly IDisposable _subscription;

    /// <summary>How fast the player has the present fight run. 1 while there is none.</summary>
    public float Speed { get; private set; } = 1;

    public CombatTimeScaleService(SettingsService settingsService, EncounterService encounterService, IPartyService partyService,
        TimeService timeService)
    {
        _timeService = timeService;
        var fighting = encounterService.EncounterLoadingComplete.Select(_ => true)
            .Merge(encounterService.ObserveEncounterComplete.Select(_ => false));
        var active = fighting.CombineLatest(partyService.ObservePlayerCharactersDead, (isFighting, areDead) => isFighting && !areDead);
        _subscription = active.CombineLatest(settingsService.ObserveGameSpeed(), (isActive, speed) => isActive ? speed : (float?)null)
            .DistinctUntilChanged().Subscribe(Apply);
    }

    public void Dispose()
    {
        _timeService.TimeScaleFactor.RemoveFactorsFromSource(this);
        _subscription.Dispose();
    }

    private void Apply(float? speed)
    {
        Speed = speed ?? 1;
        if (speed is { } factor) _timeService.TimeScaleFactor.AddFactor(this, new MultipleSourceFactor.FactorData(this, factor));
        else _timeService.TimeScaleFactor.RemoveFactor(this, this);
    }
}
