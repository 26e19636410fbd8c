using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Hints;
using Talvik.UI;

namespace Talvik.Screens.Story;

/// <summary>Shows a hint. It hides itself without one; its owner shows it again.</summary>
public sealed class HintViewModel : AbstractViewModel<HintModel>
{
    [Authored(Required = true)] private Label _textField = null!;
    [Authored(Required = true)] private SceneObject _hintIcon = null!;

    protected override void OnModelChanged()
    {
        if (Model == null)
        {
            Object.Active = false;
            return;
        }
        _textField.Text = Model.HintText;
        _hintIcon.Active = Model.ShowIcon;
    }
}
