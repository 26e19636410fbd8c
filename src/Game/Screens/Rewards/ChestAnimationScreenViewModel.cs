using Engine.Content;
using R3;
using Talvik.Rewards;
using Talvik.UI;

namespace Talvik.Screens.Rewards;

/// <summary>A locker opens on its stage.</summary>
public sealed class ChestAnimationScreenViewModel : RewardScreenViewModel<ChestAnimationModel>
{
    /// <summary>Seconds until the screen leaves by itself.</summary>
    [Authored] private float _closeTime = 2;
    [Authored(Required = true)] private TemplateStand _lockerPosition = null!;

    protected override Observable<ChestAnimationModel?> Models(RewardService rewards) => rewards.ObserveChestAnimationModel();

    protected override void Show(ChestAnimationModel model)
    {
        _lockerPosition.Show(model.ChestPrefab);
        CloseAfter(_closeTime);
    }
}
