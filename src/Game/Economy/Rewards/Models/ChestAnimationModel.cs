using Engine.Content;

namespace Talvik.Rewards;

/// <summary>A locker that opens.</summary>
public sealed class ChestAnimationModel : RewardScreenModel
{
    public Template? ChestPrefab;
}
