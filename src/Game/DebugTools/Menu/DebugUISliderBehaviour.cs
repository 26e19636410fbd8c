/*
 * Wraps a slider with labels for its lowest, current and highest values. Moving it can feed two
 * separate subscriptions: the handler set through the base class, and the one here that rewrites
 * the current value and marks it for syncing.
 */
using System.Globalization;
using Engine.Content;
using Engine.Ui;
using R3;

namespace Talvik.DebugTools.Menu;

public sealed class DebugUISliderBehaviour : DebugUIControl<float>
{
    [Authored(Required = true)] private Label _minValueText = null!;
    [Authored(Required = true)] private Label _valueText = null!;
    [Authored(Required = true)] private Label _maxValueText = null!;
    [Authored(Required = true)] private Slider _slider = null!;

    private string _decimalFormatString = "n0";
    private IDisposable? _textUpdates;

    public Slider Slider => _slider;
    public float Value { get => _slider.Value; set => _slider.Value = value; }

    /// <summary>The slider has moved since the menu last synchronised it.</summary>
    public bool ValueNeedsSyncing { get; set; }

    public float MinValueText { set => SetTextForValues(_minValueText, value); }
    public float ValueText { set => SetTextForValues(_valueText, value); }
    public float MaxValueText { set => SetTextForValues(_maxValueText, value); }

    protected override Observable<float> Changes => _slider.Changed;

    /// <summary>
    /// Labels already written keep their old format, so call this before setting them. A count of 2
    /// gives "n2", which shows 1234.5 with two decimals and the culture's group separators.
    /// </summary>
    public void SetDecimalPlaces(int count) => _decimalFormatString = $"n{count}";
    public void SetTextForValues(Label text, float value) => text.Text = value.ToString(_decimalFormatString, CultureInfo.CurrentCulture);
    /// <summary>
    /// Repeated calls keep the first subscription, so the text is not updated twice for one move.
    /// Replacing the handler through Handle does not touch it.
    /// </summary>
    public void AddListenerToUpdateValueText() => _textUpdates ??= _slider.Changed.Subscribe(OnValueChanged);

    public void OnValueChanged(float value)
    {
        ValueText = value;
        ValueNeedsSyncing = true;
    }
}
