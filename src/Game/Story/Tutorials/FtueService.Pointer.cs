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
    private readonly Finger _finger = new();
    private readonly CurrentValue<Dictionary<string, TutorialUI>> _tutorialUISubject = new([]);

    public FingerPointerModel? FingerPointer => _finger.Model;

    /// <summary>Where the finger asks for a click, in pixels from the bottom left. None while anything lies over it there.</summary>
    public Vector2? FingerTarget => _finger.OpenTarget;

    internal bool IsTargetShown => _finger.IsTargetShown;

    public Observable<FingerPointerModel?> ObserveFingerPointerModel() => _finger.ObserveModel();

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

    public void CancelFingerPointer() => _finger.Withdraw();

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

    /// <summary>
    /// A figure that is still being built measures as a point, which nobody could hit. A building's sign stands out above it.
    /// </summary>
    private static Area LargeEnough(Area area)
    {
        float half = 40 * GameScreen.Scale, sign = 66 * GameScreen.Scale;
        return area.IsEmpty ? Area.Around(area.Middle, new Vector2(half)) : area with { Top = area.Top + sign };
    }

    private void Point(SceneObject target, Func<Area> measure, Action? onClicked, int? clickCount, bool darkenBackground) =>
        _finger.Point(
            new FingerPointerModel
            {
                Target = target,
                DarkenBackground = darkenBackground || ActiveTutorial?.DarkenBackground == true,
                RemainingClicks = clickCount,
                OnAreaClicked = onClicked,
            },
            measure);
}
