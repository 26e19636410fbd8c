using System.Text;
using Engine.Input;
using Engine.Objects;

namespace Engine.Ui;

/// <summary>
/// Plays the interface as a player does, for tests and tools: it goes through the same pointer and keys, and reads only what can be seen.
/// A path names objects from any point of the tree on: "settings/close".
/// </summary>
/// <param name="frame">Lets the game run for a frame.</param>
public sealed class UiProbe(Action frame)
{
    /// <summary>The shapes of window in which every screen has to work.</summary>
    public static readonly IReadOnlyList<Vector2> UsualSizes = [new(1280, 720), new(1920, 1080), new(1024, 768), new(2560, 1080)];

    /// <summary>Fractions of a rectangle: its middle, and other points in case something small lies there.</summary>
    private static readonly Vector2[] TriedParts = [new(0.5f), new(0.25f, 0.5f), new(0.75f, 0.5f), new(0.5f, 0.25f), new(0.5f, 0.75f)];

    private static InputFeed Feed => GameInput.Current.Feed;

    /// <summary>Only what is active; the first in tree order.</summary>
    public SceneObject Find(string path) =>
        TryFind(path) ?? throw new InvalidOperationException($"'{path}' is not there. There are: {string.Join(", ", Names())}.");

    public SceneObject? TryFind(string path)
    {
        string[] parts = path.Split('/', 2);
        foreach (var canvas in GameUi.Current.Canvases)
            if (Find(canvas.Object, parts[0], parts.ElementAtOrDefault(1)) is { } found) return found;
        return null;
    }

    public T Get<T>(string path) where T : class =>
        Find(path).GetBelow<T>() ?? throw new InvalidOperationException($"'{path}' has no {typeof(T).Name}.");

    /// <summary>Fails if the player could not: the message names what lies on top.</summary>
    public void Click(string path)
    {
        Press(path);
        Release();
    }

    /// <summary>Clicks whatever is there.</summary>
    /// <param name="point">In pixels from the bottom left.</param>
    /// <param name="hold">Lets time pass while the button is down.</param>
    public void ClickAt(Vector2 point, Action? hold = null)
    {
        MoveTo(point);
        Feed.Press(ControlPaths.PointerButton);
        frame();
        hold?.Invoke();
        Release();
    }

    /// <summary>All active controls, also grey and covered ones, from the lowest canvas to the topmost.</summary>
    public List<Control> Controls()
    {
        var controls = new List<Control>();
        foreach (var canvas in GameUi.Current.Canvases) canvas.Object.GetAllBelow(controls);
        return [.. controls.Distinct()]; // canvases may lie inside each other
    }

    /// <summary>A point at which a click reaches the control. None while it is grey, faded out, covered or off the screen.</summary>
    public Vector2? PointOn(Control control)
    {
        if (!control.IsUsable || CanvasGroup.Hides(control.Object)) return null;
        foreach (var part in TriedParts)
        {
            var point = PointIn(control.Rect, part);
            if (GameScreen.Area.Contains(point) && GameUi.Current.TopHit(point) is { } hit && Pointer.NearestControl(hit.Object) == control)
                return point;
        }
        return null;
    }

    /// <summary>The second press comes down where the first did, whatever is there by then.</summary>
    public void DoubleClick(string path)
    {
        Click(path);
        Feed.Press(ControlPaths.PointerButton, isQuick: true);
        frame();
        Release();
    }

    public void Press(string path)
    {
        Feed.MovePointer(FindOpenPoint(path));
        Feed.Press(ControlPaths.PointerButton);
        frame();
    }

    public void Release()
    {
        Feed.Release(ControlPaths.PointerButton);
        frame();
    }

    public void MoveTo(string path) => MoveTo(FindOpenPoint(path));

    /// <param name="point">In pixels from the bottom left.</param>
    public void MoveTo(Vector2 point)
    {
        Feed.MovePointer(point);
        frame();
    }

    /// <param name="way">In units of the design.</param>
    public void Drag(string path, Vector2 way, int frames = 5)
    {
        Press(path);
        var from = GameInput.Current.PointerPosition;
        for (int i = 1; i <= frames; i++) MoveTo(from + way * GameScreen.Scale * i / frames);
        Release();
    }

    public void Scroll(string path, float notches)
    {
        Feed.MovePointer(FindOpenPoint(path));
        Feed.Scroll(new Vector2(0, notches));
        frame();
    }

    /// <param name="control">Such as "&lt;Keyboard&gt;/q".</param>
    public void Key(string control)
    {
        Feed.Press(control);
        frame();
        Feed.Release(control);
        frame();
    }

    public void Type(string text)
    {
        Feed.Type(text);
        frame();
    }

    /// <summary>The texts of an object and all below it, as they can be read there, with blanks between them.</summary>
    public string Read(string path) => Read(Find(path));

    public string Read(SceneObject top) => string.Join(' ', Texts(top));

    /// <summary>All texts on the screen, from the lowest canvas to the topmost.</summary>
    public List<string> Texts()
    {
        var texts = new List<string>();
        foreach (var canvas in GameUi.Current.Canvases) texts.AddRange(Texts(canvas.Object, canvas));
        return texts;
    }

    /// <summary>Texts that are cut, overflow, overlap, are too small or show an id. The screen should have come to rest.</summary>
    public List<TextFault> Proofread()
    {
        GameUi.Current.LayOut();
        return Proofreader.Check(GameUi.Current.Canvases);
    }

    /// <summary>Proofreads in windows of the usual shapes, two frames in each, and names the first size at which a fault shows.</summary>
    public List<TextFault> ProofreadAtAllSizes()
    {
        var before = GameScreen.Size;
        List<TextFault> faults = [];
        foreach (var size in UsualSizes)
        {
            Resize(size);
            faults.AddRange(Proofread().Select(fault => fault with { Detail = $"{fault.Detail} in {size.X}x{size.Y}" }));
        }
        Resize(before);
        return [.. faults.DistinctBy(fault => (fault.Kind, fault.Path, fault.Text))];
    }

    /// <summary>What follows the layout, as lists and signs over the world do, needs the second frame.</summary>
    private void Resize(Vector2 size)
    {
        GameScreen.Size = size;
        frame();
        frame();
    }

    /// <param name="only">Leaves out the canvases that lie inside this one.</param>
    private static List<string> Texts(SceneObject top, Canvas? only = null)
    {
        var texts = new List<string>();
        foreach (var label in top.GetAllBelow<Label>())
        {
            if (only != null && label.Object.GetAbove<Canvas>() != only) continue;
            if (label.Runs && IsVisible(label) && Readable(label.Text) is { Length: > 0 } text) texts.Add(text);
        }
        return texts;
    }

    private static bool IsVisible(Label label)
    {
        if (label.Colour.A <= 0 || CanvasGroup.Hides(label.Object)) return false;
        var centre = label.Rect.Centre;
        for (var at = label.Object; at != null; at = at.Parent)
            if (at.Get<Mask>() is { Runs: true } mask && !mask.Rect.Contains(new Vector2(centre.X, centre.Y))) return false;
        return true;
    }

    private static Vector2 PointIn(UiRect rect, Vector2 part)
    {
        var point = rect.ToWorld(new Vector3(rect.LocalMin + rect.Size * part, 0));
        return new Vector2(point.X, point.Y);
    }

    /// <summary>Without marks for colours, and without letters that are clear.</summary>
    internal static string Readable(string text)
    {
        var read = new StringBuilder();
        var clear = new Stack<bool>();
        for (int i = 0; i < text.Length; i++)
        {
            int end = text[i] == '<' ? text.IndexOf('>', i) : -1;
            string tag = end > 0 ? text[i..end] : "";
            if (tag.StartsWith("<color=", StringComparison.Ordinal))
                clear.Push(tag.Length == "<color=#RRGGBBAA".Length && tag.EndsWith("00", StringComparison.Ordinal));
            else if (tag == "</color") clear.TryPop(out _);
            else
            {
                if (!clear.Contains(true)) read.Append(text[i]);
                continue;
            }
            i = end;
        }
        return read.ToString();
    }

    private Vector2 FindOpenPoint(string path)
    {
        var target = Find(path);
        if (target.Transform is not UiRect rect) throw new InvalidOperationException($"'{path}' is no part of the interface.");
        string? cover = null;
        foreach (var part in TriedParts)
        {
            var point = PointIn(rect, part);
            var hit = GameUi.Current.TopHit(point);
            if (hit is { } top && (top.Object.IsBelow(target) || target.IsBelow(top.Object))) return point;
            cover ??= hit == null
                ? GameScreen.Area.Contains(point) ? "nothing there takes the pointer" : "it lies outside the screen"
                : $"'{hit.Value.Object}' covers it";
        }
        throw new InvalidOperationException($"The player cannot reach '{path}': {cover}.");
    }

    /// <param name="rest">The path below the object that has the name, if it goes on.</param>
    private static SceneObject? Find(SceneObject from, string name, string? rest)
    {
        if (!from.Active) return null;
        if (from.Name == name && (rest == null ? from : from.Find(rest)) is { ActiveInScene: true } found) return found;
        foreach (var child in from.ChildSpan)
            if (Find(child, name, rest) is { } below) return below;
        return null;
    }

    private IEnumerable<string> Names() => Controls().Select(control => control.Object.ToString()).Distinct();
}
