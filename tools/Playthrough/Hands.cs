using Engine.Input;
using Engine.Objects;
using Engine.Ui;
using Talvik.UI;

namespace Playthrough;

/// <summary>
/// Finds controls on the screen and uses them through the pointer. A path is the name of a control behind those of some of its parents:
/// "preview/play" is the button "play" anywhere on the screen "preview".
/// </summary>
internal sealed class Hands(Sitting game)
{
    private List<Control> _controls = [];
    private (object Loop, long Frame) _lookedAt;

    /// <summary>All active controls, also grey and covered ones.</summary>
    public List<Control> Controls
    {
        get
        {
            (object, long) now = (game.Loop, game.Loop.Clock.Frame);
            if (_lookedAt != now) (_lookedAt, _controls) = (now, game.Ui.Controls());
            return _controls;
        }
    }

    /// <summary>Whether a part beside or below the control is shown, such as its badge.</summary>
    public static bool Shows(Control control, string part) => control.Object.Find(part) is { ActiveInScene: true };

    /// <summary>What the card or page around a control shows, which is easier to read than its pictures.</summary>
    public static T? Shown<T>(Control control) where T : class => control.Object.GetAbove<AbstractViewModel<T>>()?.Model;

    public List<Control> InReach => Controls.FindAll(CanReach);

    /// <summary>The controls with this path, whether or not they can be clicked.</summary>
    public List<Control> All(string path)
    {
        string[] names = path.Split('/');
        return Controls.FindAll(control => Matches(control.Object, names));
    }

    /// <summary>The first control with this path that can be clicked now.</summary>
    public Control? Find(string path) => All(path).Find(CanReach);

    public bool CanReach(Control control) => game.Ui.PointOn(control) != null;

    /// <returns>False if there is no such control, or it cannot be clicked now.</returns>
    public bool Click(string path) => Click(Find(path));

    /// <param name="seconds">How long the button stays down.</param>
    public bool Click(Control? control, float seconds = 0)
    {
        if (control == null || game.Ui.PointOn(control) is not { } point) return false;
        game.Note($"click {control.Object}");
        game.Ui.MoveTo(point);
        GameInput.Current.Feed.Press(ControlPaths.PointerButton);
        game.Frame();
        game.Pass(seconds);
        game.Ui.Release();
        return true;
    }

    /// <summary>Turns the wheel over the list in which the control lies, until it can be clicked.</summary>
    public bool ScrollTo(Control control)
    {
        for (int turns = 0; turns < 30 && control.IsUsable && !CanReach(control); turns++)
        {
            if (control.Object.GetAbove<ScrollView>() is not { } list) return false;
            var (middle, way) = (list.Viewport.Centre, control.Rect.Centre - list.Viewport.Centre);
            game.Ui.MoveTo(new Vector2(middle.X, middle.Y));
            GameInput.Current.Feed.Scroll(new Vector2(0, MathF.Sign(list.Vertical ? way.Y : -way.X)));
            game.Pass(0.2);
        }
        return CanReach(control);
    }

    private static bool Matches(SceneObject part, string[] names)
    {
        if (part.Name != names[^1]) return false;
        int next = names.Length - 2;
        for (var above = part.Parent; above != null && next >= 0; above = above.Parent)
            if (above.Name == names[next]) next--;
        return next < 0;
    }
}
