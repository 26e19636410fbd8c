using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.UI;

namespace Talvik.DebugTools.AbilityTest;

/// <summary>A row of the list of abilities.</summary>
public sealed class AbilityListEntryViewModel : AbstractViewModel<AbilityListEntryModel>
{
    [Authored] private Label? _name;

    /// <summary>Seen on the chosen row only.</summary>
    [Authored] private SceneObject? _selectedLayout;
    [Authored] private Button? _button;

    protected override void OnStarted() => OnClick(_button, static model => model.OnClicked);

    protected override void OnModelChanged()
    {
        _name?.Text = Model?.Name ?? "";
        _selectedLayout?.Active = Model?.Selected == true;
    }
}
