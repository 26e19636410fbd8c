/*
 * Passes on the injected squad service's stream as it is, so when and how often it tells is
 * decided there.
 */
using Engine.Injection;
using R3;
using Talvik.Roster;
using Talvik.Squad;

namespace Talvik.Parties;

/// <summary>The player's squad, whenever it changes.</summary>
public sealed class PlayerPartySpawnLogic : AbstractPartySpawnLogic
{
    [Inject] private readonly SquadService _squadService = null!;

    public override Observable<List<CharacterConfig>> ObserveDesiredCharacters() => _squadService.ObserveCurrentSquadCharacters();
}
