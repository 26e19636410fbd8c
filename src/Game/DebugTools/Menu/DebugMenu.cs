/*
 * Owns the canvas of the debug menu and a registry that maps integer ids to the elements on it.
 * Init must run before anything else here is used, since it copies the canvas, builds the two
 * standing panels and subscribes the corner gesture. Elements enter the registry through Register,
 * are found again through Find or Panel, and leave it one at a time, by creator, or all together
 * in DeInit. Callers hold only ids, so an id that outlives its element finds nothing.
 */
using Engine.Input;
using Engine.Objects;
using Engine.Ui;
using R3;

namespace Talvik.DebugTools.Menu;

/// <summary>A menu for developers that is built while the game runs. Pages know its panels and controls only by their ids.</summary>
public sealed partial class DebugMenu(DebugMenuTemplates templates)
{
    public const int InvalidId = -1;
    public const int MaxStringLength = 14000;
    public const int DefaultPanelWidthPerc = 75;

    private const float CanvasWidth = 450;
    /// <summary>
    /// 450 * 75 / 100 gives 337.5.
    /// </summary>
    private const float RootPanelWidth = CanvasWidth * DefaultPanelWidthPerc / 100;
    private const float RootPanelHeight = 500;

    private readonly Dictionary<int, Element> _elementLookup = new(200);
    /// <summary>
    /// Two counted clicks of 150 ms each give a window of 300 ms, and the uncounted first click
    /// makes it three clicks in the top right corner.
    /// </summary>
    private readonly SpammyButtonDetector _topRightButton = new(SpammyButtonDetector.Side.Right, 150, 2);
    private readonly CompositeDisposable _disposables = [];
    private Canvas _rootCanvas = null!;
    private CanvasGroup _rootCanvasGroup = null!;
    /// <summary>
    /// DeInit does not reset this, so a later Init goes on counting and an id kept from before
    /// cannot point at a new element.
    /// </summary>
    private int _nextId;

    public int RootPanelId { get; private set; } = InvalidId;

    /// <summary>A clear panel with one button that opens the root panel: a way in for whoever cannot use the gesture.</summary>
    public int DebugMenuPanelId { get; private set; } = InvalidId;

    public UiRect RootRectTransform => _rootCanvas.Rect;
    public bool Visible { get => _rootCanvas.Enabled; set => _rootCanvas.Enabled = value; }
    public float Opacity { get => _rootCanvasGroup.Alpha; set => _rootCanvasGroup.Alpha = value; }

    public static bool IsValidId(int id) => id != InvalidId;

    public void Init(Transform rootTransform)
    {
        var click = new InputAction("Debug gesture", ControlPaths.PointerButton) { Enabled = true };
        _disposables.Add(click);
        _disposables.Add(click.Started.Subscribe(_ => _topRightButton.RegisterTouch(GameInput.Current.PointerPosition)));
        _disposables.Add(_topRightButton.ObserveActivated.Subscribe(_ => RootButtonPressed()));

        _rootCanvas = templates.Canvas.Copy(rootTransform.Object);
        _rootCanvas.Object.Name = "DebugMenu";
        _rootCanvasGroup = _rootCanvas.Object.Get<CanvasGroup>() ?? _rootCanvas.Object.Add<CanvasGroup>();

        // Both panels must exist before the root button is added below, because that button is
        // given RootPanelId as its target.
        DebugMenuPanelId = AddPanel(0, RootPanelHeight / 2, RootPanelWidth, showHeader: false, "", this);
        RootPanelId = AddPanel(0, 0, RootPanelWidth, showHeader: true, "Debug Menu", this);
        Panel(RootPanelId)!.MinimiseButton.Object.Active = false;
        AddSlider(RootPanelId, 10, 100, 100, 0, OnOpacitySliderChange, this, "Opacity");
        AddRootButton(DebugMenuPanelId, true, null, this, RootPanelId);
    }

    public void DeInit()
    {
        _rootCanvas.Object.Destroy();
        RootPanelId = DebugMenuPanelId = _minimisedPanelId = InvalidId;
        _elementLookup.Clear();
        _showingPanelIds.Clear();
        _hidingPanelIds.Clear();
        // Clear disposes the click action and both subscriptions but leaves the collection usable,
        // so Init can fill it again.
        _disposables.Clear();
    }

    /// <summary>
    /// Only the gesture is switched; a menu that is already open stays as it is.
    /// </summary>
    public void SetPresentationMode(bool presentationMode) => _topRightButton.Enabled = !presentationMode;
    /// <summary>
    /// The slider works in percent: 10 becomes an alpha of 0.1 and 100 becomes 1.
    /// </summary>
    public void OnOpacitySliderChange(int elementId, float value) => Opacity = value / 100;

    public void SetControlVisibility(int id, bool visible)
    {
        // For a labelled control this is the whole row, so the label goes with it. An unknown id
        // is ignored.
        if (_elementLookup.TryGetValue(id, out var element)) element.RectTransform.Object.Active = visible;
    }

    public void RemoveElement(int elementId)
    {
        if (!_elementLookup.TryGetValue(elementId, out var element)) return;
        // This comes while the id is still registered; after the next line, Panel would return
        // null for it.
        PopPanel(elementId);
        _elementLookup.Remove(elementId);
        element.RectTransform.Object.Active = false;
        element.RectTransform.Object.Destroy();
    }

    /// <returns>How many were removed.</returns>
    public int RemoveAllElementsCreatedBy(object createdBy)
    {
        // The matches are copied to a list first, because RemoveElement changes the dictionary
        // that this query reads.
        var owned = _elementLookup.Values.Where(element => ReferenceEquals(element.CreateBy.Target, createdBy)).ToList();
        foreach (var element in owned) RemoveElement(element.Id);
        return owned.Count;
    }

    private int Register(int panelId, UiRect root, Behaviour behaviour, object createdBy)
    {
        // The weak reference lets a creator be collected even while its elements are still
        // registered.
        _elementLookup[_nextId] = new Element(_nextId, panelId, root, behaviour, new WeakReference(createdBy));
        return _nextId++;
    }

    /// <summary>
    /// An unknown id yields a default Element whose Behaviour is null, so it fails the pattern just
    /// as a wrong type or a destroyed behaviour does. InvalidId ends here too, since registered ids
    /// start at 0.
    /// </summary>
    private T? Find<T>(int id) where T : Behaviour =>
        _elementLookup.GetValueOrDefault(id).Behaviour is T { IsDestroyed: false } found ? found : null;
    private DebugUIPanelBehaviour? Panel(int id) => Find<DebugUIPanelBehaviour>(id);

    /// <param name="RectTransform">For a control with a label, the row that holds both.</param>
    private readonly record struct Element(int Id, int PanelId, UiRect RectTransform, Behaviour Behaviour, WeakReference CreateBy);
}
