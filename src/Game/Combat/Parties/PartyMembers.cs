using R3;
using Talvik.Common.Streams;
using Talvik.Entities;

namespace Talvik.Parties;

public static class PartyMembers
{
    /// <summary>For each member whether they are dead, told anew whenever one falls or rises.</summary>
    public static Observable<bool[]> WhoIsDead(this Observable<Character[]> members) =>
        members.Select(static all => all.Select(static member => member.Stats.ObserveIsDead()).CombineLatestList()).Switch();
}
