/*
 * Opens, stacks and fades the debug panels. Showing or hiding only moves an id between two lists;
 * Update must run every frame to carry out the fades, and it is there that panels are switched on
 * and off. The panels of one stack share a single Stack of ids: a push hides the panel below, and
 * a pop shows it again. The panel buttons go through these same methods.
 */
using Engine.Objects;
using R3;

namespace Talvik.DebugTools.Menu;

// Panels, their stacks and their fades.
public sealed partial class DebugMenu
{
    /// <summary>
    /// A full fade takes 1/15 of a second: at 60 frames per second alpha changes by 0.25 a frame,
    /// so four frames.
    /// </summary>
    private const float AlphaPerSecond = 15;
    /// <summary>
    /// Longer than a fade, so that the old panel is normally gone before the next one appears.
    /// </summary>
    private const float DelayedShowTime = 0.15f;
    private const float SlideDistance = 50;

    /// <summary>
    /// Keeps an id after its fade has ended, until the panel is hidden, so this is also the list of
    /// open panels, in the order they were shown. Move keeps an id out of both lists at once.
    /// </summary>
    private readonly List<DelayedId> _showingPanelIds = new(4);
    private readonly List<DelayedId> _hidingPanelIds = new(4);
    private int _minimisedPanelId = InvalidId;

    public Action<int> OnCloseButtonPressed { get; set; } = static _ => { };
    public Action<int> OnHidePanel { get; set; } = static _ => { };

    private int LastShown => _showingPanelIds.Count > 0 ? _showingPanelIds[^1].Id : InvalidId;

    /// <summary>Adds a hidden panel. It keeps its template's size, whatever the width.</summary>
    public int AddPanel(float topLeftX, float topLeftY, float width, bool showHeader, string title, object createdBy,
        int parentPanelId = InvalidId, bool overlay = false)
    {
        var panel = templates.Panel.Copy(_rootCanvas.Object);
        panel.Object.Name = "Panel";
        panel.Object.Active = false;
        panel.HeaderVisible = showHeader;
        panel.TitleText = title;
        panel.BackButton.Object.Active = false;
        panel.MinimiseButton.Object.Active = !overlay;
        // Callers count y downwards from the top, the canvas upwards: 40 becomes -40.
        panel.StartPosition = new Vector2(topLeftX, -topLeftY);
        // Must agree with the inactive object. If alpha began at 1, SetAlpha would see no change
        // and would not switch the panel on.
        panel.CanvasGroup.Alpha = 0;
        panel.CanvasGroup.BlocksPointer = false;

        int id = Register(InvalidId, panel.Rect, panel, createdBy);
        panel.MinimiseButton.Clicked.Subscribe(_ => MinimiseButtonPressed(id));
        panel.BackButton.Clicked.Subscribe(_ => BackButtonPressed(id));
        panel.CloseButton.Clicked.Subscribe(_ =>
        {
            // An overlay is only hidden: no stack is popped and OnCloseButtonPressed is not
            // called.
            if (overlay) HidePanel(id);
            else CloseButtonPressed(id);
        });
        // ShowPanel and HidePanel take the children along with their parent.
        Panel(parentPanelId)?.ChildPanelIds.Add(id);
        return id;
    }

    public int AddPanelByScreenPercentage(float topLeftXPerc, float topLeftYPerc, float widthPerc, bool showHeader, string title,
        object createdBy, int parentPanelId = InvalidId, bool overlay = false) =>
        AddPanel(topLeftXPerc * CanvasWidth / 100, topLeftYPerc * CanvasWidth / 100, widthPerc * CanvasWidth / 100, showHeader, title,
            createdBy, parentPanelId, overlay);

    /// <returns>The id of the new panel.</returns>
    public int AddButtonAndPanel(int parentPanelId, string name, object owner, float widthPerc = 50)
    {
        // The panel does not become a child of parentPanelId. Only the button links them, by
        // pushing the new panel onto that panel's stack.
        int panelId = AddPanelByScreenPercentage(0, 0, widthPerc, showHeader: true, name, owner);
        AddButton(parentPanelId, name, true, null, owner, panelId);
        return panelId;
    }

    /// <summary>
    /// Changes the background only; fades use the alpha of the CanvasGroup.
    /// </summary>
    public bool ConfigurePanel(int id, float alpha) =>
        Configure<DebugUIPanelBehaviour>(id, panel => panel.ImageColour = panel.ImageColour with { A = alpha });

    public bool IsAnyPanelShowing() => _showingPanelIds.Count > 0;
    /// <summary>
    /// Goes by the active object, so it stays true while a panel fades out and is false while a new
    /// one waits for its delay. The checks beside it go by the list instead.
    /// </summary>
    public bool IsPanelShowing(int panelId) => Panel(panelId) is { Object.Active: true };
    public bool IsOnlyPanelShowing(int panelId) => _showingPanelIds.Count == 1 && LastShown == panelId;

    public void ShowRootPanel() => PushPanel(RootPanelId, InvalidId);
    public void HideAllPanels() => PopAll(LastShown);
    public void HideLastPanel() => PopPanel(LastShown);
    public void PopAll(int panelId) => PopPanels(panelId, 0);
    public void PopPanelToFirst(int panelId) => PopPanels(panelId, 1);
    public void BackButtonPressed(int id) => PopPanel(id);

    public void ShowPanel(int panelId, float delayTime = 0)
    {
        if (Panel(panelId) is not { } panel) return;
        Move(panelId, delayTime, _hidingPanelIds, _showingPanelIds);
        foreach (int child in panel.ChildPanelIds) ShowPanel(child, delayTime);
    }

    public void HidePanel(int panelId, float delayTime = 0)
    {
        if (Panel(panelId) is not { } panel) return;
        // Also called for children, and for a panel that is hidden already.
        OnHidePanel(panelId);
        Move(panelId, delayTime, _showingPanelIds, _hidingPanelIds);
        foreach (int child in panel.ChildPanelIds) HidePanel(child, delayTime);
    }

    /// <param name="fromPanelId">The top of the stack to join; without one the panel begins a stack.</param>
    public void PushPanel(int panelId, int fromPanelId)
    {
        // A panel can be on one stack at a time, so pushing one that is already open does nothing.
        if (Panel(panelId) is not { StackPanelIds: null } panel) return;
        var from = Panel(fromPanelId);
        // Only the top of a stack can be pushed from, so a button on a covered panel cannot put a
        // second panel over it.
        if (from != null && (from.StackPanelIds is not { Count: > 0 } below || below.Peek() != fromPanelId)) return;

        // Both panels hold the same Stack object, so a later push or pop is seen by all panels on
        // it.
        panel.StackPanelIds = from?.StackPanelIds ?? [];
        panel.StackPanelIds.Push(panelId);
        panel.BackButton.Object.Active = from != null;
        ShowPanel(panelId, from != null ? DelayedShowTime : 0);
        HidePanel(fromPanelId);
    }

    public void PopPanel(int panelId) => PopPanels(panelId, int.MaxValue);

    /// <param name="stackCountOffset">How many panels stay at the bottom of the stack, at most.</param>
    public void PopPanels(int panelId, int stackCountOffset)
    {
        if (Panel(panelId) is not { } panel) return;
        if (panel.StackPanelIds is { } stack)
        {
            // The panel given must be the top, as that is what is popped. With 1, 2, 3 on the
            // stack, PopPanel(3) shows 2, PopPanelToFirst(3) drops 2 and shows 1, and PopAll(3)
            // shows nothing. The dropped panels were hidden when they were covered.
            stack.TryPop(out _);
            while (stack.Count > Math.Max(0, stackCountOffset)) Panel(stack.Pop())?.StackPanelIds = null;
            if (stack.TryPeek(out int top)) ShowPanel(top, DelayedShowTime);
        }
        // Allows the panel to be pushed again.
        panel.StackPanelIds = null;
        HidePanel(panelId);
        if (_minimisedPanelId == panelId) _minimisedPanelId = InvalidId;
    }

    public void ButtonPressed(int id)
    {
        if (GetButton(id) is not { } button) return;
        // Joins the stack of the panel that holds the button, while ShowPanelId below begins a
        // stack of its own and leaves that panel open.
        PushPanel(button.PushPanelId, _elementLookup[id].PanelId);
        PushPanel(button.ShowPanelId, InvalidId);
    }

    public void MinimiseButtonPressed(int id)
    {
        // Hides without popping, so the stack survives and RootButtonPressed can bring the panel
        // back with ShowPanel alone.
        HidePanel(id);
        _minimisedPanelId = id;
    }

    public void CloseButtonPressed(int id)
    {
        OnCloseButtonPressed(id);
        PopAll(id);
    }

    public void RootButtonPressed()
    {
        if (IsValidId(_minimisedPanelId)) ShowPanel(_minimisedPanelId);
        else ShowRootPanel();
        _minimisedPanelId = InvalidId;
    }

    /// <param name="dt">Real seconds since the last frame.</param>
    public void Update(float dt)
    {
        Fade(_showingPanelIds, AlphaPerSecond, dt);
        Fade(_hidingPanelIds, -AlphaPerSecond, dt);
    }

    private static void Move(int id, float delay, List<DelayedId> from, List<DelayedId> to)
    {
        from.RemoveAll(entry => entry.Id == id);
        // An id that is already listed keeps its timer, so repeated calls do not prolong the wait.
        if (!to.Exists(entry => entry.Id == id)) to.Add(new DelayedId(delay, id));
    }

    private void Fade(List<DelayedId> entries, float rate, float dt)
    {
        for (int i = 0; i < entries.Count; i++)
        {
            var (timer, id) = entries[i];
            if (timer > 0)
            {
                entries[i] = new DelayedId(timer - dt, id);
                continue;
            }
            var panel = Panel(id);
            if (panel != null) SetAlpha(panel, Math.Clamp(panel.CanvasGroup.Alpha + rate * dt, 0, 1));
            // Shown panels stay listed when their fade ends; only hidden or missing ones are
            // removed. Stepping i back keeps the entry that moves into the gap from being skipped.
            if (panel == null || (rate < 0 && panel.CanvasGroup.Alpha <= 0)) entries.RemoveAt(i--);
        }
    }

    private static void SetAlpha(DebugUIPanelBehaviour panel, float alpha)
    {
        // Open panels come through here every frame. Without this return, a fully shown panel
        // would take the focus again each time.
        if (alpha == panel.CanvasGroup.Alpha) return;
        panel.CanvasGroup.Alpha = alpha;
        panel.CanvasGroup.BlocksPointer = alpha >= 1;
        panel.Object.Active = alpha > 0;
        // Slides in from the left: at alpha 0.5 the panel is 25 units short of its start position,
        // at 1 it has arrived.
        panel.Rect.AnchoredPosition = panel.StartPosition - new Vector2(SlideDistance * (1 - alpha), 0);
        if (alpha >= 1) panel.TryFocusFirstChild();
    }

    /// <param name="Timer">Seconds until the panel begins to fade.</param>
    private readonly record struct DelayedId(float Timer, int Id);
}
