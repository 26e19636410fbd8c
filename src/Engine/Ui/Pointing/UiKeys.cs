using Engine.Input;
using Engine.Objects;

namespace Engine.Ui;

/// <summary>Keys that stand for controls on the screen, in both directions. They do no more than the pointer could do there.</summary>
internal sealed class UiKeys(GameUi ui)
{
    private readonly List<OnScreenControl> _onScreen = [];
    private readonly List<Shortcut> _shortcuts = [];

    public void Add(OnScreenControl control) => _onScreen.Add(control);

    public void Remove(OnScreenControl control) => _onScreen.Remove(control);

    public void Add(Shortcut shortcut) => _shortcuts.Add(shortcut);

    public void Remove(Shortcut shortcut) => _shortcuts.Remove(shortcut);

    /// <summary>True if the key is used up.</summary>
    public bool Press(string path) => (path == ControlPaths.Tab && MoveFocus()) || UseShortcut(path) || IsCovered(path);

    /// <summary>The control with the focus has the first word, unless it is covered.</summary>
    public bool Offer(string path) => ui.Focus is { } focus && Find(focus)?.OnKey(path) == true;

    /// <summary>Goes to the next control in the tree that can be reached.</summary>
    private bool MoveFocus()
    {
        bool back = GameInput.Current.IsPressed(ControlPaths.LeftShift) || GameInput.Current.IsPressed(ControlPaths.RightShift);
        var all = new List<Control>();
        foreach (var canvas in ui.Canvases) canvas.Object.GetAllBelow(all);
        all.RemoveAll(control => !control.IsUsable || Find(control) == null);
        if (all.Count == 0) return false;
        int at = ui.Focus == null ? -1 : all.IndexOf(ui.Focus);
        ui.SetFocus(all[at < 0 ? (back ? all.Count - 1 : 0) : (at + (back ? all.Count - 1 : 1)) % all.Count]);
        return true;
    }

    /// <summary>The topmost one that the pointer could click has the key: that of the popup, not that of the screen behind it.</summary>
    private bool UseShortcut(string path)
    {
        (Control Control, (CanvasLayer, int) Height)? best = null;
        foreach (var shortcut in _shortcuts) // of two on one canvas the later one wins
        {
            if (!IsSame(path, shortcut.ControlPath) || shortcut.Object.Get<Control>() is not { IsUsable: true } control) continue;
            if (!IsReachable(control, out var hit) || hit == null || control.Object.GetAbove<Canvas>() is not { } canvas) continue;
            if (best == null || (canvas.Layer, canvas.Order).CompareTo(best.Value.Height) >= 0)
                best = (control, (canvas.Layer, canvas.Order));
        }
        best?.Control.OnClicked();
        return best != null;
    }

    /// <summary>Whether everything that the key stands for lies under something else. A button there may take the key for itself.</summary>
    private bool IsCovered(string path)
    {
        SceneObject? cover = null;
        bool isHidden = false;
        for (int i = 0; i < _onScreen.Count; i++)
        {
            if (!IsSame(path, _onScreen[i].ControlPath)) continue;
            if (!_onScreen[i].Runs) isHidden = true;
            else if (IsReachable(_onScreen[i], out cover)) return false;
        }
        if (cover == null) return isHidden;
        Taker(cover)?.Click();
        return true;
    }

    private static Button? Taker(SceneObject? cover) =>
        cover != null && Pointer.NearestControl(cover) is Button { TakesKeys: true, IsUsable: true } button ? button : null;

    /// <summary>Who is meant by a key for this control: itself, or the button above it that takes its keys.</summary>
    private Control? Find(Control control) => IsReachable(control, out var cover) ? control : Taker(cover);

    private bool IsReachable(UiBehaviour part, out SceneObject? cover)
    {
        var centre = part.Rect.Centre;
        cover = ui.TopHit(new Vector2(centre.X, centre.Y))?.Object;
        return cover == null || cover.IsBelow(part.Object) || part.Object.IsBelow(cover);
    }

    private static bool IsSame(string path, string other) => path.Equals(other, StringComparison.OrdinalIgnoreCase);
}
