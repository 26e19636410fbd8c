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

    /// <summary>Points at the rating that it has.</summary>
    [Authored(Required = true)] private SceneObject _marker = null!;

    protected override void OnModelChanged()
    {
        if (Model is not { } step) return;
        (_text.Text, _ground.Colour) = (step.Label, step.Colour);
        (_shade.Active, _marker.Active) = (!step.IsCurrent, step.IsCurrent);
    }
}

public sealed class RatingStepPoolViewModel : ViewModelPool<RatingStepModel>;
