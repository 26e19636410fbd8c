using R3;
using Talvik.Allegiance;
using Talvik.Entities;

namespace Talvik.Parties;

/// <summary>Knows the parties in the scene, and leads the player's own.</summary>
public interface IPartyService
{
    Observable<Party[]> ObserveParties { get; }
    Observable<Party?> LocalPlayerParty { get; }
    Party? LocalPlayerPartyValue { get; }

    /// <summary>Silent while the player has no party.</summary>
    Observable<Character[]> ObservePlayerPartyMembers { get; }

    /// <summary>The summed power level of the player's living heroes.</summary>
    int PlayerPowerLevel { get; }
    Observable<int> ObservePlayerPowerLevel();

    /// <summary>The same, as if nobody had fallen.</summary>
    Observable<int> ObserveFullPowerLevel();

    /// <summary>
    /// What the player's living heroes could do now, as power: it counts their wounds, and what they have picked up. Doors and fights are
    /// measured by it.
    /// </summary>
    int PlayerStrength { get; }
    Observable<int> ObservePlayerStrength();

    /// <summary>The same for all heroes after a rest.</summary>
    int RestedStrength { get; }

    /// <summary>The side of the player's party.</summary>
    AllegianceGroup? PlayerAllegiance { get; set; }

    /// <summary>Told on changes only. A party without members is not dead.</summary>
    Observable<bool> ObservePlayerCharactersDead { get; }

    Observable<PartyTransform> ObservePartyTransform { get; }
    PartyTransform PartyTransform { get; }

    void RegisterParty(Party party);
    void UnregisterParty(Party party);

    /// <summary>Leads the party somewhere, or puts it there.</summary>
    /// <param name="speedFactor">1 is the speed of the fastest member.</param>
    void SetPartyTransform(PartyTransform partyTransform, bool instant, float speedFactor = 1);

    /// <summary>Adds or removes a requester. The party does not move while there is any.</summary>
    void TogglePositionLock(string requester, bool on);
}
