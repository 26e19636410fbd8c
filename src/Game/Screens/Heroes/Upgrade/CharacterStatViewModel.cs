using System.Collections;
using System.Globalization;
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Common.Tween;
using Talvik.Roster;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>One value of a hero. When it rises, the gain is shown first and then the new value.</summary>
public sealed class CharacterStatViewModel : AbstractViewModel<CharacterStatModel>
{
    [Authored(Required = true)] private Label _valueText = null!;

    /// <summary>The difference to the value shown before.</summary>
    [Authored] private Label? _valueChangeText;

    /// <summary>Brings in the gain of a rise. It has to end, since the new value is written only then.</summary>
    [Authored] private AbstractTweener? _upgradeTweener;

    private float? _currentValue;
    private Routine? _animation;

    /// <summary>At most three decimals, and no trailing zeros.</summary>
    public static string FormatValue(float value, bool percentage, bool showSign)
    {
        double rounded = Math.Round(percentage ? value * 100 : value, 3) + 0.0; // the sum turns -0 into 0
        return (showSign && rounded >= 0 ? "+" : "") + rounded.ToString("0.###", CultureInfo.InvariantCulture) + (percentage ? "%" : "");
    }

    public void Show(float value, bool canAnimate, bool isPercentage = false) =>
        Model = new CharacterStatModel { Value = value, IsPercentage = isPercentage, CanAnimate = canAnimate };

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        _animation?.Stop();
        float change = model.Value - (_currentValue ?? model.Value);
        _valueChangeText?.Object.Active = change != 0;
        _valueChangeText?.Text = FormatValue(change, model.IsPercentage, showSign: true);
        _upgradeTweener?.Rewind();
        if (model.CanAnimate && change > 0 && Runs) _animation = Run(Rise(model));
        else Write(model);
    }

    private IEnumerator Rise(CharacterStatModel model)
    {
        _upgradeTweener?.Play();
        while (_upgradeTweener is { Playing: true }) yield return null;
        Write(model);
    }

    private void Write(CharacterStatModel model)
    {
        _currentValue = model.Value;
        _valueText.Text = FormatValue(model.Value, model.IsPercentage, showSign: false);
    }
}
