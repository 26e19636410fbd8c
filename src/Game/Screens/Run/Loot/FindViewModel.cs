using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Chests;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>One of several finds of which the player can have a single one. Its card and its button are one thing, so they come together.</summary>
public sealed class FindViewModel : AbstractViewModel<FindModel>
{
    [Authored(Required = true)] private Button _button = null!;
    [Authored(Required = true)] private Image _icon = null!;
    [Authored(Required = true)] private Label _name = null!, _deed = null!, _time = null!;

    /// <summary>Shown for what can be used in the next fight.</summary>
    [Authored(Required = true)] private SceneObject _charge = null!;

    protected override void OnStarted() => OnClick(_button, static model => model.TakeClicked);

    protected override void OnModelChanged()
    {
        if (Model is not { Find: var find }) return;
        (_icon.Sprite, _charge.Active) = (find.Icon, find.IsCharge);
        (_name.Text, _deed.Text, _time.Text) = (find.Name, find.Deed, find.Time);
    }
}

public sealed class FindPoolViewModel : ViewModelPool<FindModel>;
