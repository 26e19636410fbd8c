using Engine.Diagnostics;
using Engine.Figures;
using Engine.Objects;
using Engine.Rendering;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Common.UI;

namespace Talvik.Tutorials;

/// <summary>The finger, and the anchors by which steps find what to point at.</summary>
public sealed partial class FtueService
{
    private readonly CurrentValue<FingerPointerModel?> _fingerPointerModel = new(null);
    private readonly CurrentValue<Dictionary<string, TutorialUI>> _tutorialUISubject = new([]);
    private SceneObject? _pointedAt;
    private Func<Area>? _measureTarget;

    public FingerPointerModel? FingerPointer => _fingerPointerModel.Value;

    /// <summary>A finger may be left over from a screen that has closed.</summary>
    internal bool IsTargetShown => _pointedAt is { ActiveInScene: true };

    public Observable<FingerPointerModel?> ObserveFingerPointerModel() => _fingerPointerModel;

    /// <summary>A tap clicks the button, even a grey one, and then calls back.</summary>
    public void ShowFingerPointer(Button button, Action? callback = null, int? clickCount = null, bool darkenBackground = false) =>
        Point(button.Object, () => UIUtils.GetScreenRect(button.Rect), button.Click + callback, clickCount, darkenBackground);

    /// <summary>A tap flips the toggle and then calls back.</summary>
    public void ShowFingerPointer(Toggle toggle, Action? callback = null, int? clickCount = null, bool darkenBackground = false) =>
        Point(toggle.Object, () => UIUtils.GetScreenRect(toggle.Rect), (() => toggle.On = !toggle.On) + callback, clickCount,
            darkenBackground);

    /// <summary>A tap only calls back: the control under the finger is not clicked.</summary>
    public void ShowFingerPointer(UiRect rect, Action? callback, bool darkenBackground = false) =>
        Point(rect.Object, () => UIUtils.GetScreenRect(rect), callback, null, darkenBackground);

    /// <summary>Points at something in the world. A tap only calls back.</summary>
    public void ShowFingerPointer(Model renderer, Action? callback, bool darkenBackground = false) =>
        Point(renderer.Object, () => LargeEnough(UIUtils.GetScreenRect(renderer)), callback, null, darkenBackground);

    /// <summary>Points at the anchor's button, else at its toggle, else at its rectangle.</summary>
    public void ShowFingerPointer(TutorialUI anchor, Action? callback = null, int? clickCount = null, bool darkenBackground = false)
    {
        if (anchor.Button != null) ShowFingerPointer(anchor.Button, callback, clickCount, darkenBackground);
        else if (anchor.Toggle != null) ShowFingerPointer(anchor.Toggle, callback, clickCount, darkenBackground);
        else ShowFingerPointer(anchor.Rect, callback, darkenBackground);
    }

    public void CancelFingerPointer()
    {
        (_pointedAt, _measureTarget) = (null, null);
        _fingerPointerModel.Value = null;
    }

    /// <summary>The first anchor of an id keeps it.</summary>
    public void AddUIElement(TutorialUI anchor)
    {
        var anchors = _tutorialUISubject.Value;
        if (anchors.TryAdd(anchor.Id, anchor)) _tutorialUISubject.Value = anchors;
        else Log.Warning($"Duplicate tutorial button {anchor.Id}");
    }

    public void RemoveUIElement(TutorialUI anchor)
    {
        var anchors = _tutorialUISubject.Value;
        if (anchors.GetValueOrDefault(anchor.Id) != anchor) return;
        anchors.Remove(anchor.Id);
        _tutorialUISubject.Value = anchors;
    }

    /// <summary>The same dictionary after each change.</summary>
    public Observable<Dictionary<string, TutorialUI>> ObserveTutorialUI() => _tutorialUISubject;

    /// <summary>None while no anchor has that id. Changes only.</summary>
    public Observable<TutorialUI?> ObserveTutorialUI(string id) =>
        _tutorialUISubject.Select(anchors => anchors.GetValueOrDefault(id)).DistinctUntilChanged();

    /// <summary>The anchor while it can be seen, else none. Changes only.</summary>
    public Observable<TutorialUI?> ObserveShownUI(string id) => ObserveTutorialUI(id).Select(static anchor => anchor == null
        ? Observable.Return<TutorialUI?>(null)
        : Observable.EveryValueChanged(anchor, static anchor => anchor.IsShown).Select(shown => shown ? anchor : null)).Switch()
        .DistinctUntilChanged();

    /// <summary>The finger points at the middle. An edge that is still to be seen would be the only thing left to click.</summary>
    private static bool IsWithinReach(Area area) => new Area(0, 0, GameScreen.Width, GameScreen.Height).Contains(area.Middle);

    /// <summary>
    /// A figure that is still being built measures as a point, which nobody could hit. A building's sign stands out above it.
    /// </summary>
    private static Area LargeEnough(Area area)
    {
        float half = 40 * GameScreen.Scale;
        var middle = area.Middle;
        return area.IsEmpty ? new Area(middle.X - half, middle.Y - half, middle.X + half, middle.Y + half)
            : area with { Top = area.Top + half };
    }

    private static bool AreAlike(Area a, Area b) =>
        Vector4.DistanceSquared(new Vector4(a.Left, a.Bottom, a.Right, a.Top), new Vector4(b.Left, b.Bottom, b.Right, b.Top)) < 1;

    private void Point(SceneObject target, Func<Area> measure, Action? onClicked, int? clickCount, bool darkenBackground)
    {
        GameUi.Current.LayOut(); // the step may have shown its target in this very call
        (_pointedAt, _measureTarget) = (target, measure);
        var area = measure();
        _fingerPointerModel.Value = new FingerPointerModel
        {
            TargetScreenRect = area,
            DarkenBackground = darkenBackground || _activeTutorial.Value?.DarkenBackground == true,
            BlockInput = IsWithinReach(area),
            RemainingClicks = clickCount,
            OnAreaClicked = onClicked,
            Target = target,
        };
    }

    /// <summary>A hole in the wrong place would lock the player out: the window may be resized, and the target may move or go.</summary>
    private void FollowTarget()
    {
        if (_fingerPointerModel.Value is not { } shown || _measureTarget == null) return;
        if (_pointedAt is { IsDestroyed: true })
        {
            CancelFingerPointer();
            return;
        }
        var area = _measureTarget();
        bool blocks = IsWithinReach(area);
        if (blocks != shown.BlockInput || !AreAlike(area, shown.TargetScreenRect))
            _fingerPointerModel.Value = shown with { TargetScreenRect = area, BlockInput = blocks };
    }
}
