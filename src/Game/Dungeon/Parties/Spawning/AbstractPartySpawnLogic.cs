using Engine.Objects;
using R3;
using Talvik.Characters;

namespace Talvik.Parties.Spawning;

/// <summary>Says who belongs to a party.</summary>
public abstract class AbstractPartySpawnLogic : Behaviour
{
    public abstract Observable<List<CharacterConfig>> ObserveDesiredCharacters();
}
