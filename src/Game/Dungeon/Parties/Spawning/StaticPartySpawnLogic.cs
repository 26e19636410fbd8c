/*
 * Turns an authored array into a stream that emits one list and then completes.
 */
using Engine.Content;
using R3;
using Talvik.Characters;

namespace Talvik.Parties.Spawning;

/// <summary>Always the same heroes.</summary>
public sealed class StaticPartySpawnLogic : AbstractPartySpawnLogic
{
    [Authored] private CharacterConfig[] _characters = [];

    /// <summary>
    /// The spread copies the array on each call, so changing a received list leaves it intact.
    /// </summary>
    public override Observable<List<CharacterConfig>> ObserveDesiredCharacters() => Observable.Return<List<CharacterConfig>>([.. _characters]);
}
