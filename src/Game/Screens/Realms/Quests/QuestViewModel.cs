using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Quests;
using Talvik.UI;

namespace Talvik.Screens.Realms;

/// <summary>What every view of a quest shows: what is asked, with its picture if it has one.</summary>
public abstract class QuestViewModel<T> : AbstractViewModel<T> where T : QuestProgressModel
{
    [Authored(Required = true)] private Label _objectiveText = null!;
    [Authored(Required = true)] private Image _objectiveIcon = null!;

    /// <summary>Shown only for an objective that has a picture.</summary>
    [Authored(Required = true)] private SceneObject _iconLayout = null!;

    /// <summary>Stands in for the picture of an objective that has none.</summary>
    [Authored] private SceneObject? _noIconLayout;

    protected void ShowObjective(T model)
    {
        _objectiveText.Text = model.Objective;
        _objectiveIcon.Sprite = model.ObjectiveIcon;
        _iconLayout.Active = model.ObjectiveIcon != null;
        _noIconLayout?.Active = model.ObjectiveIcon == null;
    }
}
