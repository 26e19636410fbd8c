using R3;
using Talvik.Common.Streams;
using Talvik.Entities;

namespace Talvik.Parties;

public static class PartyMembers
{
    /// <summary>What any of the present members tells.</summary>
    public static Observable<T> ObserveAny<T>(this Observable<Character[]> members, Func<Character, Observable<T>> choose) =>
        members.Select(all => all.Select(choose).Merge()).Switch();

    /// <summary>For each member whether they are dead, told anew whenever one falls or rises.</summary>
    public static Observable<bool[]> WhoIsDead(this Observable<Character[]> members) =>
        members.Select(static all => all.Select(static member => member.Stats.ObserveIsDead()).CombineLatestList()).Switch();
}
