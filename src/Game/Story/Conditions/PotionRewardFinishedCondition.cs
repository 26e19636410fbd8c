using R3;
using Talvik.Potions;

namespace Talvik.Conditions;

/// <summary>Holds while no freshly brewed potion is being shown.</summary>
public sealed class PotionRewardFinishedCondition : GameCondition
{
    public override Observable<bool> ObserveConditionsMet() =>
        Service<PotionCraftingService>().ObservePotionCraftedModel().Select(static model => model == null).DistinctUntilChanged();
}
