using R3;
using Talvik.Chests;

namespace Talvik.Conditions;

/// <summary>Holds while a fallen party may be revived.</summary>
public sealed class ReviveOfferedCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet() =>
        Service<ChestService>().ObserveReviveModel().Select(static offer => offer != null).DistinctUntilChanged();
}
