/*
 * Reads the injected service's list when called and tells it once, so a later change brings no
 * second telling.
 */
using Engine.Injection;
using R3;
using Talvik.Roster;

namespace Talvik.Parties;

/// <summary>Every hero that there is.</summary>
public sealed class AllCharactersSpawnLogic : AbstractPartySpawnLogic
{
    [Inject] private readonly CharacterService _characterService = null!;

    public override Observable<List<CharacterConfig>> ObserveDesiredCharacters() => Observable.Return(_characterService.AllCharacters);
}
