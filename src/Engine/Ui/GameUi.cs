using Engine.Input;
using Engine.Loop;
using Engine.Rendering;

namespace Engine.Ui;

/// <summary>
/// The interface of the running game: all canvases in their order, what the pointer does to them, and who has the keyboard.
/// </summary>
public sealed class GameUi
{
    private readonly Pointer _pointer;
    private readonly List<Canvas> _canvases = [];
    private readonly List<UiHit> _hits = [];
    private bool _showsFocus;

    /// <summary>Hid all canvases below it in the last picture, so that nothing has to be done for them as long as it stays.</summary>
    private Canvas? _cover;

    internal GameUi(GameLoop loop)
    {
        _pointer = new Pointer(this);
        Keys = new UiKeys(this);
        loop.Input.First = Take;
        loop.On(FramePhase.Revealing, Refresh);
    }

    public static GameUi Current => GameLoop.Current.Ui;

    /// <summary>All that are shown, from the lowest to the topmost.</summary>
    public IReadOnlyList<Canvas> Canvases => _canvases;

    /// <summary>The control that gets the keyboard first.</summary>
    public Control? Focus { get; private set; }

    /// <summary>A press that began on the interface goes on. It never reaches the world.</summary>
    public bool HoldsPress => _pointer.HoldsPress;

    /// <summary>Whether the pointer is over anything that takes it.</summary>
    public bool IsPointerOver => TopHit(_pointer.Position) != null;

    /// <summary>What lies under a point of the screen, the topmost first.</summary>
    public void FindHits(Vector2 point, List<UiHit> into)
    {
        into.Clear();
        FindHits(point, into, onlyFirst: false);
    }

    public UiHit? TopHit(Vector2 point)
    {
        _hits.Clear();
        FindHits(point, _hits, onlyFirst: true);
        return _hits.Count > 0 ? _hits[0] : null;
    }

    /// <summary>For so many real seconds nothing can be clicked where the pointer has just clicked, unless it moves away.</summary>
    public void RestPointer(float seconds) => _pointer.Rest(seconds);

    /// <summary>Gives the keyboard to a control, which shows it, or to nobody.</summary>
    public void SetFocus(Control? control) => SetFocus(control, visibly: true);

    /// <summary>
    /// Brings all sizes and places up to date now, for who has to measure what has just changed. It happens anyway before each picture.
    /// </summary>
    public void LayOut() => LayOut(first: 0);

    /// <summary>Writes all that can be seen into the list, which its owner has cleared.</summary>
    public void Draw(DrawList list)
    {
        var before = list.Length;
        int first = LowestSeen;
        _cover = Drawer.Draw(_canvases, first, list);
        if (first == 0 || _cover != null) return;
        list.CutTo(before);
        LayOut();
        _cover = Drawer.Draw(_canvases, 0, list);
    }

    internal UiKeys Keys { get; }

    private int LowestSeen => _cover == null ? 0 : Math.Max(0, _canvases.IndexOf(_cover));

    private UiDrawer Drawer => field ??= new UiDrawer(PaintBox.Current);

    internal void SetFocus(Control? control, bool visibly)
    {
        _showsFocus = visibly;
        if (Focus == control) return;
        var before = Focus;
        Focus = control;
        before?.OnFocusLost();
        control?.OnFocused();
    }

    internal bool ShowsFocusOn(Control control) => _showsFocus && Focus == control;

    internal void Add(Canvas canvas)
    {
        int at = _canvases.Count;
        while (at > 0 && (_canvases[at - 1].Layer, _canvases[at - 1].Order).CompareTo((canvas.Layer, canvas.Order)) > 0) at--;
        _canvases.Insert(at, canvas);
    }

    internal void Remove(Canvas canvas) => _canvases.Remove(canvas);

    private void FindHits(Vector2 point, List<UiHit> into, bool onlyFirst)
    {
        var test = new HitTest(point, into, onlyFirst);
        for (int i = _canvases.Count - 1; i >= 0; i--)
            if (test.Visit(_canvases[i].Tree.Nodes)) return;
    }

    private void LayOut(int first)
    {
        for (int i = first; i < _canvases.Count; i++)
        {
            _canvases[i].FitScreen();
            LayoutPass.Run(_canvases[i].Tree);
        }
    }

    private void Refresh()
    {
        LayOut(LowestSeen);
        _pointer.FindHovered();
    }

    /// <summary>The interface has the first word on all input. True for what it keeps.</summary>
    private bool Take(InputEvent input)
    {
        switch (input.Kind)
        {
            case InputEventKind.Moved:
                _pointer.Move(input.Value);
                return false;
            case InputEventKind.Pressed when input.Path == ControlPaths.PointerButton:
                return _pointer.Press(input.IsQuick);
            case InputEventKind.Released when input.Path == ControlPaths.PointerButton:
                _pointer.Release();
                return false;
            case InputEventKind.Scrolled:
                return _pointer.Scroll(input.Value);
            case InputEventKind.Typed:
                return Focus?.OnLetter(input.Letter) ?? false;
            case InputEventKind.Pressed or InputEventKind.Repeated:
                _pointer.LeaveToKeys();
                return Keys.Offer(input.Path) || (input.Kind == InputEventKind.Pressed && Keys.Press(input.Path));
            default:
                return false;
        }
    }
}
