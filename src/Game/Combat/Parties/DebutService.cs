using R3;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Squad;

namespace Talvik.Parties;

/// <summary>
/// Whoever has just been taken into the squad has half of their supercharge in their first fight: a new toy wants to be tried soon, but a full one
/// would win that fight before it has begun.
/// </summary>
public sealed class DebutService(IPartyService partyService, EncounterService encounterService, SquadService squadService) : IDisposable
{
    private const float HeadStart = 0.5f;

    private readonly IDisposable _subscription = encounterService.ObserveEventStart.Subscribe(_ =>
    {
        var newcomer = Array.Find(partyService.LocalPlayerPartyValue?.Members ?? [], hero => hero.Config == squadService.Newcomer);
        (newcomer?.AbilitySet.Supercharge?.ChargeModule as AbilitySuperchargeModule)?.FillTo(HeadStart);
        squadService.Newcomer = null;
    });

    public void Dispose() => _subscription.Dispose();
}
