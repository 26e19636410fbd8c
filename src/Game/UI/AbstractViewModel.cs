using System.Diagnostics.CodeAnalysis;
using Engine.Objects;
using Engine.Ui;
using R3;

namespace Talvik.UI;

/// <summary>
/// Draws one model and calls its actions; it owns no state. A screen writes the models of its service's stream into itself from
/// its start until it is destroyed, also while it is hidden. What lies inside it is given its part by it, perhaps before it has started.
/// </summary>
public abstract class AbstractViewModel<T> : Behaviour
{
    private T? _model;

    /// <summary>Every write draws anew, also of the same model. None means that there is nothing to show.</summary>
    public virtual T? Model
    {
        get => _model;
        set
        {
            _model = value;
            OnModelChanged();
        }
    }

    protected abstract void OnModelChanged();

    /// <summary>For screens: on exactly while there is a model.</summary>
    /// <returns>Whether there is one.</returns>
    [MemberNotNullWhen(true, nameof(Model))]
    protected bool ShowOrHide()
    {
        ScreenMotion.Switch(Object, _model is not null);
        return _model is not null;
    }

    /// <summary>A click does what the model of that moment offers, if anything.</summary>
    protected void OnClick(Button? button, Func<T, Action?> action)
    {
        if (button == null) return;
        Keep(button.Clicked.Subscribe(_ =>
        {
            if (_model is not null) action(_model)?.Invoke();
        }));
    }
}
