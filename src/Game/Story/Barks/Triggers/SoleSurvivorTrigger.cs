using R3;
using Talvik.Common.Streams;

namespace Talvik.Barks;

/// <summary>Exactly one hero is left standing. A party of one fires at once.</summary>
public sealed class SoleSurvivorTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger() =>
        Members.Select(static members => members.Select(static member => member.Stats.ObserveIsDead()).CombineLatestList()).Switch()
            .Where(static flags => flags.Count(static dead => !dead) == 1).AsUnitObservable();
}
