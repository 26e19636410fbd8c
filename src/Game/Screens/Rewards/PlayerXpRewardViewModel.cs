/*
 * Animates the gain of experience from the old total to the new one, across as many levels as it
 * passes. A new model stops the running fill, draws the starting state and starts one tween over
 * the whole gain. Each tween step works out level, rewards and bar afresh from the interpolated
 * experience; only the count of levels reached is carried between steps, to notice when another is
 * passed.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Talvik.Audio;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Rewards;
using Talvik.Screens.Widgets;
using Talvik.UI;

namespace Talvik.Screens.Rewards;

/// <summary>The experience bar of the summary, which fills once for each level that it passes.</summary>
public sealed class PlayerXpRewardViewModel : AbstractViewModel<PlayerXpRewardModel>
{
    [Authored(Required = true)] private Label _xpAwarded = null!;
    [Authored(Required = true)] private Label _levelIndex = null!;
    [Authored(Required = true)] private CtaViewModel _levelCta = null!;

    /// <summary>Appears when a level that was reached unlocks or grants something.</summary>
    [Authored(Required = true)] private SceneObject _newRewardsMarker = null!;
    [Authored(Required = true)] private Label _newRewardsText = null!;
    [Authored(Required = true)] private Image _progressBar = null!;

    /// <summary>The experience within the level, on the bar.</summary>
    [Authored(Required = true)] private Label _progressText = null!;

    /// <summary>Its duration is that of one level.</summary>
    [Authored] private TweenParameters _progressTween = new();

    /// <summary>Played with the sound when the bar passes a level.</summary>
    [Authored] private AbstractTweener? _levelUpTween;
    [Authored] private AudioDefinition? _levelUpSound;

    [Inject] private readonly AudioService _audioService = null!;

    private Routine? _animation;
    private int _levelsReached;

    protected override void OnModelChanged()
    {
        // Stopped before the guard, so that an old fill neither outlives its model nor writes over
        // the next one.
        _animation?.Stop();
        if (!ShowOrHide()) return;
        var model = Model;
        _xpAwarded.Text = $"+{model.NewXp - model.PreviousXp} XP";
        _levelCta.Model = model.LevelCta;
        // Must be reset before the first draw, or levels counted for an earlier model would
        // silence the level-up effects of this one.
        _levelsReached = 0;
        ShowProgress(model, 0);
        // At least one level's duration is used, so a gain with an empty level list still
        // animates. Three levels at 0.5 seconds give 1.5.
        var tween = _progressTween.WithDuration(_progressTween.Duration * Math.Max(1, model.NextLevels.Count));
        _animation = Run(TweenUtils.Tween(tween, progress => ShowProgress(model, progress)));
    }

    private void ShowProgress(PlayerXpRewardModel model, float progress)
    {
        // Clamped, so a curve that overshoots cannot show more than the new total.
        float xp = float.Lerp(model.PreviousXp, model.NewXp, Math.Clamp(progress, 0, 1));
        var reached = model.NextLevels.FindAll(level => xp >= level.XpRequired);
        // Several levels passed within one step play the effects once.
        if (reached.Count > _levelsReached)
        {
            _levelUpTween?.Play();
            _audioService.PlaySFX(_levelUpSound);
        }
        _levelsReached = reached.Count;
        _levelIndex.Text = NumberTexts.Of(model.PreviousLevel + reached.Count + 1);

        // The earliest major reward reached gives the text, and goes before minor ones.
        string? feature = reached.Find(level => !string.IsNullOrEmpty(level.MajorReward)).MajorReward;
        _newRewardsMarker.Active = feature != null || reached.Exists(level => level.HasMinorRewards);
        _newRewardsText.Text = feature != null ? feature + " unlocked" : "Rewards available";

        // NextLevels must ascend by XpRequired, as the reached count doubles as the index of the
        // next level. With thresholds 100 and 200 and xp 150, start is 100, needed is 100, and the
        // bar is half full at 50/100. Before the first threshold, start is 0.
        int start = reached.LastOrDefault().XpRequired;
        int? needed = reached.Count < model.NextLevels.Count ? model.NextLevels[reached.Count].XpRequired - start : null;
        // With no further level in the list, needed is null, so the division yields null and the
        // bar stays full without text.
        _progressBar.FillAmount = (xp - start) / needed ?? 1;
        _progressText.Text = needed == null ? "" : $"{(int)xp - start}/{needed}";
    }
}
