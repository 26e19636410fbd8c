using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Common.Tween;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Shows the charge of a hero's supercharge. Without one the bar is hidden. What a press has filled is seen at once, and the bar follows calmly.
/// </summary>
public sealed class EntitySuperchargeBar : Behaviour
{
    /// <summary>Less than this at once is what plain hits fill, and no reason to look.</summary>
    private const float Leap = 0.04f;

    /// <summary>Seconds in which an empty bar would follow to the top.</summary>
    private const float SecondsToTop = 5;

    /// <summary>
    /// How much of the bar is filled just before its trick is ready: so narrow a bar looks full long before, and players search for what to press.
    /// Up to the half it is true, since players are promised half a bar.
    /// </summary>
    private const float NearlyFull = 0.8f, Half = 0.5f;

    [Authored(Required = true)] private SceneObject _superchargeBar = null!;
    [Authored(Required = true)] private Image _superchargeFillBar = null!;

    /// <summary>Lies behind the fill, and runs ahead of it.</summary>
    [Authored] private Image? _gain;

    /// <summary>Plays with each leap.</summary>
    [Authored] private AbstractTweener? _leap;

    private readonly CompositeDisposable _disposables = [];

    /// <summary>How full it is, how full it was in the last frame, as one press may hit several foes at once, and what is shown.</summary>
    private float _progress, _before, _shown;
    private bool _isLeaping;

    public void Configure(AbilitySet abilitySet)
    {
        _disposables.Clear();
        _superchargeBar.Active = false;
        if (abilitySet.Supercharge?.ChargeModule is not AbilitySuperchargeModule charge) return;
        _before = charge.Progress;
        _disposables.Add(charge.ObserveProgress.Subscribe(progress => _progress = progress));
        if (abilitySet.Stats is { } stats)
            _disposables.Add(stats.ObservableStatValue(Stat.Visibility).Subscribe(visibility => _superchargeBar.Active = visibility > 0));
        Show(_progress);
    }

    protected override void OnFrame()
    {
        if (_progress - _before >= Leap && _gain != null && !_isLeaping)
        {
            _isLeaping = true;
            _leap?.Replay();
        }
        _before = _progress;
        Show(_isLeaping ? _shown + GameTime.RealDelta / SecondsToTop : _progress);
    }

    protected override void OnDestroyed() => _disposables.Dispose();

    private void Show(float fill)
    {
        _isLeaping &= fill < _progress;
        _shown = MathF.Min(fill, _progress);
        _superchargeFillBar.FillAmount = Fill(_shown);
        _gain?.FillAmount = _isLeaping ? Fill(_progress) : 0;
    }

    private static float Fill(float progress) => progress >= 1 ? 1
        : progress <= Half ? progress : float.Lerp(Half, NearlyFull, (progress - Half) / (1 - Half));
}
