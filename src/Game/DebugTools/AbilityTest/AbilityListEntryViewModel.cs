using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using R3;

namespace Talvik.DebugTools.AbilityTest;

/// <summary>A row of the list of abilities.</summary>
public sealed class AbilityListEntryViewModel : Behaviour
{
    [Authored] private Label? _name;

    /// <summary>Seen on the chosen row only.</summary>
    [Authored] private SceneObject? _selectedLayout;
    [Authored] private Button? _button;

    private AbilityListEntryModel? _model;

    public AbilityListEntryModel? Model
    {
        get => _model;
        set
        {
            _model = value;
            Refresh();
        }
    }

    protected override void OnStarted()
    {
        if (_button != null) Keep(_button.Clicked.Subscribe(_ => _model?.OnClicked?.Invoke()));
    }

    private void Refresh()
    {
        _name?.Text = _model?.Name ?? "";
        _selectedLayout?.Active = _model?.Selected == true;
    }
}
