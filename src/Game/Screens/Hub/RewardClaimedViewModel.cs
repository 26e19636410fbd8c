using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Common.Tween;
using Talvik.Player;
using Talvik.Rewards;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Hub;

/// <summary>The banner that names what a claimed level has brought.</summary>
public sealed class RewardClaimedViewModel : AbstractViewModel<RewardClaimedModel>
{
    /// <summary>Slides the banner in and out again. The banner is authored where it rests, out of sight.</summary>
    [Authored(Required = true)] private AbstractTweener _bannerAnim = null!;
    [Authored(Required = true)] private ItemQuantityPoolViewModel _rewards = null!;
    [Authored(Required = true)] private Label _rewardText = null!;

    [Inject] private readonly IPlayerService _playerService = null!;

    protected override void OnStarted() => Keep(_playerService.ObserveRewardClaimedModel().Subscribe(model => Model = model));

    protected override void OnDisabled() => _bannerAnim.Rewind();

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        _rewards.Model = model.Items;
        _rewardText.Text = model.ItemsText;
        _bannerAnim.Replay();
    }
}
