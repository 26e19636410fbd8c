/*
 * Shows a side path as an open card or a locked line, and declares the pool for such cards.
 * OnModelChanged fills both layouts and switches on the one that fits. If the path is unlocked but
 * not yet seen, ShowUnlock plays the animation and reports back through the model on the next
 * frame.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Audio;
using Talvik.Common.Tween;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Screens.Realms;

/// <summary>The card of a side path. One that is still locked is a single line.</summary>
public sealed class DungeonBranchThemeViewModel : AbstractViewModel<DungeonBranchThemeModel>
{
    [Authored(Required = true)] private Image _backround = null!;
    [Authored(Required = true)] private Label _name = null!, _lockedName = null!;
    [Authored(Required = true)] private SceneObject _openLayout = null!, _lockedLayout = null!;
    [Authored(Required = true)] private Label _lockedText = null!;
    [Authored(Required = true)] private SceneObject _featuredRewardLayout = null!;
    [Authored(Required = true)] private Image _featuredReward = null!;
    [Authored(Required = true)] private Image _featuredRewardBackground = null!;

    /// <summary>Played when the player sees the card unlocked for the first time.</summary>
    [Authored] private AbstractTweener? _unlockAnim;
    [Authored] private AudioDefinition? _unlockSound;
    [Authored(Required = true)] private Button _button = null!;

    [Inject(Optional = true)] private readonly AudioService? _audioService;

    protected override void OnStarted() => OnClick(_button, model => model.OnClicked);

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        _backround.Sprite = model.Background;
        _name.Text = _lockedName.Text = model.Name;
        (_openLayout.Active, _lockedLayout.Active) = (model.Unlocked, !model.Unlocked);
        // UnlockLevel counts from 0, so 4 reads "realm level 5".
        _lockedText.Text = $"Unlock at realm level {model.UnlockLevel + 1}";
        // A locked path keeps its featured reward hidden even if the model has one.
        _featuredRewardLayout.Active = model is { Unlocked: true, FeaturedReward: not null };
        _featuredReward.Sprite = model.FeaturedReward;
        _featuredRewardBackground.Sprite = model.FeaturedRewardBackground;
        _button.Enabled = model.Unlocked;
        if (model is { Unlocked: true, Seen: false }) ShowUnlock();
    }

    private void ShowUnlock()
    {
        // A model that arrives while the animation still plays does not start it again. The sound
        // belongs to the animation, so a card without one stays silent.
        if (_unlockAnim is { Playing: false })
        {
            _unlockAnim.Play();
            _audioService?.PlaySFX(_unlockSound);
        }
        // Waits a frame so that the callback does not run inside OnModelChanged, where it could
        // bring in a new model halfway. It does not wait for the animation to end.
        Keep(Observable.NextFrame().Subscribe(_ =>
        {
            // The card may have another model by then, or none, so the one shown now is asked, and
            // only if it is unlocked.
            if (Model is { Unlocked: true } shown) shown.OnUnlockAnimFinished?.Invoke();
        }));
    }
}

public sealed class DungeonBranchThemePoolViewModel : ViewModelPool<DungeonBranchThemeModel>;
