/*
 * Copies the authored array into a new list at each call and tells it once, so callers never share
 * one.
 */
using Engine.Content;
using R3;
using Talvik.Roster;

namespace Talvik.Parties;

/// <summary>Always the same heroes.</summary>
public sealed class StaticPartySpawnLogic : AbstractPartySpawnLogic
{
    [Authored] private CharacterConfig[] _characters = [];

    public override Observable<List<CharacterConfig>> ObserveDesiredCharacters() =>
        Observable.Return<List<CharacterConfig>>([.. _characters]);
}
