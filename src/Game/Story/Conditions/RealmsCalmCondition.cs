using R3;
using Talvik.Worlds;

namespace Talvik.Conditions;

/// <summary>Fails while a fulfilled quest waits to be claimed: its paper would open over whatever a lesson shows in the realm screen.</summary>
public sealed class RealmsCalmCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet() =>
        Service<WorldSelectionService>().ObserveQuestWaiting().Select(static waiting => !waiting);
}
