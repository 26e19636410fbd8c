using Engine.Content;
using Engine.Injection;
using R3;
using Talvik.Audio;
using Talvik.Rewards;
using Talvik.Screens.Heroes;

namespace Talvik.Screens.Rewards;

/// <summary>A new summon, with its visitor's pass.</summary>
public sealed class SummonUnlockedScreenViewModel : RewardScreenViewModel<SummonUnlockedScreenModel>
{
    [Authored(Required = true)] private CommonSummonInfoViewModel _commonInfoViewModel = null!;

    [Inject] private readonly AudioService _audioService = null!;

    protected override Observable<SummonUnlockedScreenModel?> Models(RewardService rewards) => rewards.ObserveSummonUnlockedModel();

    protected override void Show(SummonUnlockedScreenModel model)
    {
        _commonInfoViewModel.Model = model.CommonSummonModel;
        _audioService.PlaySFX(model.RevealSound);
    }
}
