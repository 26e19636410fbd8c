using Engine.Objects;
using R3;
using Talvik.Roster;

namespace Talvik.Parties;

/// <summary>Says who belongs to a party.</summary>
public abstract class AbstractPartySpawnLogic : Behaviour
{
    public abstract Observable<List<CharacterConfig>> ObserveDesiredCharacters();
}
