/*
 * Presents a newly gained summon: the base class feeds in models from the stream chosen here, and
 * calls Show for each one that opens the screen.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Audio;
using Talvik.Rewards;
using Talvik.Screens.Heroes;

namespace Talvik.Screens.Rewards;

/// <summary>A new summon, with its visitor's pass.</summary>
public sealed class SummonUnlockedScreenViewModel : RewardScreenViewModel<SummonUnlockedScreenModel>
{
    [Authored(Required = true)] private CommonSummonInfoViewModel _commonInfoViewModel = null!;

    /// <summary>Has it come along at once, and goes on.</summary>
    [Authored(Required = true)] private Button _equipButton = null!;

    [Inject] private readonly AudioService _audioService = null!;

    protected override void OnStarted()
    {
        // Subscribes to the models; without it the screen would never receive one.
        base.OnStarted();
        // Combined delegates run in order, so equipping comes before the dismissal.
        OnClick(_equipButton, model => model.EquipClicked + model.DismissClicked);
    }

    protected override Observable<SummonUnlockedScreenModel?> Models(RewardService rewards) => rewards.ObserveSummonUnlockedModel();

    protected override void Show(SummonUnlockedScreenModel model)
    {
        _commonInfoViewModel.Model = model.CommonSummonModel;
        // Without an equip action the button would merely dismiss, so it is hidden.
        _equipButton.Object.Active = model.EquipClicked != null;
        _audioService.PlaySFX(model.RevealSound);
    }
}
