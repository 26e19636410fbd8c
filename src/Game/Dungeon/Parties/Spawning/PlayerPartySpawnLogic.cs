/*
 * Passes on the squad service's stream as it is and keeps no state, so that service alone decides
 * when a new list comes.
 */
using Engine.Injection;
using R3;
using Talvik.Characters;

namespace Talvik.Parties.Spawning;

/// <summary>The player's squad, whenever it changes.</summary>
public sealed class PlayerPartySpawnLogic : AbstractPartySpawnLogic
{
    [Inject] private readonly SquadService _squadService = null!;

    public override Observable<List<CharacterConfig>> ObserveDesiredCharacters() => _squadService.ObserveCurrentSquadCharacters();
}
