using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Squad;
using Talvik.UI;

namespace Talvik.Screens.Heroes;

/// <summary>One field of the scale of ratings.</summary>
public sealed class RatingStepViewModel : AbstractViewModel<RatingStepModel>
{
    [Authored(Required = true)] private Label _text = null!;
    [Authored(Required = true)] private Image _ground = null!;

    /// <summary>Darkens the ratings that the squad does not have.</summary>
    [Authored(Required = true)] private SceneObject _shade = null!;

    /// <summary>Points at the rating that it has, and moves on with each level that is bought.</summary>
    [Authored(Required = true)] private UiRect _marker = null!;

    /// <summary>The share of the field that the marker leaves free at either end.</summary>
    [Authored] private float _margin = 0.1f;

    protected override void OnModelChanged()
    {
        if (Model is not { } step) return;
        // The boss is as hard as the realm. Most other fights are easier, and say so at their doors.
        (_text.Text, _ground.Colour) = (step.IsCurrent ? $"Boss: {step.Label}" : step.Label, step.Colour);
        (_shade.Active, _marker.Object.Active) = (!step.IsCurrent, step.IsCurrent);
        float place = _margin + (1 - 2 * _margin) * (step.Reached ?? 0);
        (_marker.AnchorMin, _marker.AnchorMax) = (_marker.AnchorMin with { X = place }, _marker.AnchorMax with { X = place });
    }
}

public sealed class RatingStepPoolViewModel : ViewModelPool<RatingStepModel>;
