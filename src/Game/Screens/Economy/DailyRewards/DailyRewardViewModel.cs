using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Ui;
using Talvik.Audio;
using Talvik.Common.Tween;
using Talvik.DailyRewards;
using Talvik.Screens.Widgets;
using Talvik.Time;
using Talvik.UI;

namespace Talvik.Screens.Economy;

/// <summary>One day of the calendar. The due day claims its gift by itself.</summary>
public sealed class DailyRewardViewModel : AbstractViewModel<DailyRewardModel>
{
    [Authored(Required = true)] private Label _dayLabel = null!;
    [Authored(Required = true)] private ItemQuantityPoolViewModel _rewardPool = null!;

    /// <summary>The look of a day that is still to come.</summary>
    [Authored] private ComplexTweener? _idleAnim;

    /// <summary>Played while the gift is claimed.</summary>
    [Authored] private ComplexTweener? _claimAnim;

    /// <summary>The look of a day that is past.</summary>
    [Authored] private ComplexTweener? _claimedAnim;
    [Authored] private AudioDefinition? _rewardSound;

    /// <summary>Seconds before the claim animation.</summary>
    [Authored] private float _rewardClaimDelay = 1;

    /// <summary>Seconds between the end of the claim animation and the claim.</summary>
    [Authored] private float _rewardClaimFinishDelay = 1;

    [Inject] private readonly AudioService _audioService = null!;
    [Inject] private readonly TimeService _timeService = null!;

    private bool _claiming;

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        _dayLabel.Text = $"Day {model.Day + 1}";
        _rewardPool.Model = model.DailyRewardItems;
        ShowLook();
    }

    protected override void OnFrame()
    {
        if (!_claiming && Model?.IsDue(_timeService.Now) == true) Claim().Detach();
    }

    private void ShowLook()
    {
        foreach (var look in (ComplexTweener?[])[_idleAnim, _claimAnim, _claimedAnim]) look?.Rewind();
        (Model?.Day < Model?.CurrentDay ? _claimedAnim : _idleAnim)?.Play();
    }

    private async Task Claim()
    {
        _claiming = true;
        await Wait.Seconds(_rewardClaimDelay);
        if (IsDestroyed) return;
        _audioService.PlaySFX(_rewardSound);
        if (_claimAnim != null) await _claimAnim.PlayTask();
        await Wait.Seconds(_rewardClaimFinishDelay);
        if (IsDestroyed) return;
        if (Model?.IsDue(_timeService.Now) == true) Model.OnClaim?.Invoke();
        else // the clock was set back meanwhile
        {
            _claiming = false;
            ShowLook();
        }
    }
}

public sealed class DailyRewardPoolViewModel : ViewModelPool<DailyRewardModel>;
