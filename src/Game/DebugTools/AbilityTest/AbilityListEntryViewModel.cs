/*
 * Shows an entry's name and selection mark on a row and passes clicks on to the entry's action.
 */
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.UI;

namespace Talvik.DebugTools.AbilityTest;

/// <summary>A row of the list of abilities.</summary>
public sealed class AbilityListEntryViewModel : AbstractViewModel<AbilityListEntryModel>
{
    [Authored(Required = true)] private Label _name = null!;

    /// <summary>Shown on the chosen row only.</summary>
    [Authored(Required = true)] private SceneObject _selectedLayout = null!;
    [Authored(Required = true)] private Button _button = null!;

    protected override void OnStarted() => OnClick(_button, static model => model.OnClicked);

    protected override void OnModelChanged()
    {
        // Without a model the row keeps the name and the mark it showed last.
        if (Model is not { } model) return;
        Object.Name = _name.Text = model.Name;
        _selectedLayout.Active = model.Selected;
    }
}
