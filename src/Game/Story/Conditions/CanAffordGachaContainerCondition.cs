using Engine.Content;
using R3;
using Talvik.Gacha;

namespace Talvik.Conditions;

/// <summary>Holds while the player owns a locker's price. Gems that could stand in for it do not count.</summary>
public sealed class CanAffordGachaContainerCondition : GameCondition
{
    [Authored(Required = true)] private PremiumGachaContainerDefinition _gachaContainer = null!;

    public override Observable<bool> ObserveConditionsMet() => ObserveOwned(_gachaContainer.Cost);
}
