using R3;
using Talvik.Parties;

namespace Talvik.Barks;

/// <summary>Exactly one hero is left standing. A party of one fires at once.</summary>
public sealed class SoleSurvivorTrigger : BaseTrigger
{
    protected override Observable<Unit> InternalObserveTrigger() =>
        Members.WhoIsDead().Where(static flags => flags.Count(static dead => !dead) == 1).AsUnitObservable();
}
