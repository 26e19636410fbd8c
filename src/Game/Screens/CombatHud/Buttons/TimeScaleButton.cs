/*
 * A click only asks the settings service for the next speed. The remembered speed, the tweens and
 * the label change when the service's observable reports a speed, so the button shows what the
 * service says, not what was clicked.
 */
using System.Globalization;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Common.Tween;
using Talvik.Settings;

namespace Talvik.Screens.CombatHud;

/// <summary>Lets the player fight at another speed: each click takes the next one.</summary>
public sealed class TimeScaleButton : Behaviour
{
    [Authored(Required = true)] private Button _button = null!;
    [Authored] private Label? _scaleText;
    [Authored] private string _scaleTextFormat = "{0}x";
    [Authored] private float[] _timeScales = [1, 1.5f, 2];

    [Authored, TweenerCollection.Validate("True", "False", "Click")]
    private TweenerCollection _tweenerCollection = new();

    [Inject] private readonly SettingsService _settingsService = null!;

    /// <summary>
    /// Last reported speed, looked up by exact value. With 1, 1.5 and 2, a current 2 has index 2,
    /// and (2 + 1) % 3 = 0 leads back to 1.
    /// </summary>
    private float _currentSpeed;

    /// <summary>A speed that is not in the list is followed by the first.</summary>
    public void CycleTimeScales() =>
        _settingsService.SetGameSpeed(_timeScales[(Array.IndexOf(_timeScales, _currentSpeed) + 1) % _timeScales.Length]);

    public void UpdateButtonState(float speed)
    {
        _currentSpeed = speed;
        _tweenerCollection.PlayNextTween("Click");
        // Speeds below 1 count as "True" too.
        _tweenerCollection.PlayNextTween(speed != 1 ? "True" : "False");
        if (_scaleText == null) return;
        string number = speed.ToString(CultureInfo.InvariantCulture);
        // The number is already text here, so a numeric format specifier in the authored format
        // has no effect.
        _scaleText.Text = _scaleTextFormat.Length > 0 ? string.Format(CultureInfo.InvariantCulture, _scaleTextFormat, number) : number;
    }

    protected override void OnStarted()
    {
        Keep(_settingsService.ObserveBaseGameSpeed().Subscribe(UpdateButtonState));
        Keep(_button.Clicked.Subscribe(_ => CycleTimeScales()));
    }

    protected override void OnDestroyed() => _tweenerCollection.Dispose();
}
