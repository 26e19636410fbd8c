using System.Collections;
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
        Run(OpenWhenSeen());
    }

    /// <summary>The first locker of a kind has yet to be built, and must not open unseen.</summary>
    private IEnumerator OpenWhenSeen()
    {
        _lockerPosition.Animator?.Speed = 0;
        while (!_lockerPosition.IsReady) yield return null;
        _lockerPosition.Animator?.Speed = 1;
        CloseAfter(_closeTime);
    }
}
