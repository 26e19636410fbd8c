/*
 * Gives the menu access to the parts of one panel and holds the data that the menu keeps about it,
 * such as its resting position, its stack and its children. The panel does not act on its own
 * buttons or on that data; it only fits its list to the header, takes in rows and passes focus to
 * a control.
 */
using Engine.Content;
using Engine.Ui;
using Engine.Values;

namespace Talvik.DebugTools.Menu;

/// <summary>A window of the debug menu: a header with three buttons, and rows that scroll.</summary>
public sealed class DebugUIPanelBehaviour : UiBehaviour
{
    private const float HeaderHeight = 53;

    [Authored(Required = true)] private Label _title = null!;
    [Authored(Required = true)] private Button _minimiseButton = null!;
    [Authored(Required = true)] private Button _backButton = null!;
    [Authored(Required = true)] private Button _closeButton = null!;
    [Authored(Required = true)] private UiRect _headerRectTransform = null!;
    [Authored(Required = true)] private ScrollView _scrollRect = null!;
    [Authored(Required = true)] private CanvasGroup _canvasGroup = null!;
    [Authored(Required = true)] private Image _image = null!;

    public Button MinimiseButton => _minimiseButton;
    public Button BackButton => _backButton;
    public Button CloseButton => _closeButton;
    public CanvasGroup CanvasGroup => _canvasGroup;
    public string TitleText { get => _title.Text; set => _title.Text = value; }
    public Colour ImageColour { get => _image.Colour; set => _image.Colour = value; }
    public bool BackButtonInteractable { set => _backButton.Interactable = value; }
    /// <summary>
    /// The height of the rows together, which can be more than the panel shows at once.
    /// </summary>
    public float ContentHeight => _scrollRect.Content.Height;

    /// <summary>Where the panel rests when it is fully shown.</summary>
    public Vector2 StartPosition { get; set; }

    /// <summary>One object, shared by all panels of the stack.</summary>
    public Stack<int>? StackPanelIds { get; set; }

    /// <summary>Panels that come and go with this one.</summary>
    public List<int> ChildPanelIds { get; set; } = [];

    /// <summary>
    /// Shrinks the list by the header's height and moves it so that only its top edge gives way.
    /// With a pivot of 0.5, losing 53 units would pull both edges in by 26.5; the shift of -26.5
    /// puts the bottom edge back and leaves the top 53 lower. Without a header both values return
    /// to 0.
    /// </summary>
    public bool HeaderVisible
    {
        set
        {
            _headerRectTransform.Object.Active = value;
            float inset = value ? HeaderHeight : 0;
            var list = _scrollRect.Rect;
            list.SizeDelta = list.SizeDelta with { Y = -inset };
            list.AnchoredPosition = list.AnchoredPosition with { Y = -inset * list.Pivot.Y };
        }
    }

    /// <summary>
    /// With keepWorld false the row keeps its local placement and takes its position from the list,
    /// not from where it was before.
    /// </summary>
    public void AddContent(UiRect contentRectTransform) =>
        contentRectTransform.Object.SetParent(_scrollRect.Content.Object, keepWorld: false);

    public void TryFocusFirstChild()
    {
        // A panel without any control leaves the focus where it was.
        if (_scrollRect.Content.Object.GetBelow<Control>() is { } first) GameUi.Current.SetFocus(first);
    }
}
