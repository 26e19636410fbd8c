using R3;
using Talvik.Encounters;
using Talvik.Squad;

namespace Talvik.Parties;

/// <summary>
/// Whoever has just been taken into the squad finds their supercharge ready in their first fight: a new toy wants to be tried at once.
/// </summary>
public sealed class DebutService(IPartyService partyService, EncounterService encounterService, SquadService squadService) : IDisposable
{
    private readonly IDisposable _subscription = encounterService.ObserveEventStart.Subscribe(_ =>
    {
        var newcomer = Array.Find(partyService.LocalPlayerPartyValue?.Members ?? [], hero => hero.Config == squadService.Newcomer);
        newcomer?.AbilitySet.Supercharge?.Recharge();
        squadService.Newcomer = null;
    });

    public void Dispose() => _subscription.Dispose();
}
