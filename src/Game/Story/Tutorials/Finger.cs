using Engine.Objects;
using Engine.Rendering;
using Engine.Streams;
using Engine.Ui;
using R3;

namespace Talvik.Tutorials;

/// <summary>Points at one thing on the screen, and goes with it.</summary>
internal sealed class Finger
{
    private readonly CurrentValue<FingerPointerModel?> _model = new(null);
    private readonly List<UiHit> _hits = [];
    private Func<Area>? _measure;

    public FingerPointerModel? Model => _model.Value;

    /// <summary>A finger may be left over from a screen that has closed.</summary>
    public bool IsTargetShown => Model?.Target is { ActiveInScene: true };

    public Vector2? OpenTarget => Model is { BlockInput: true, TargetScreenRect.Middle: var point }
        && GameUi.Current.TopHit(point)?.Object.GetAbove<Canvas>() is { Layer: CanvasLayer.Pointer } ? point : null;

    public Observable<FingerPointerModel?> ObserveModel() => _model;

    /// <param name="model">All but where the target is.</param>
    /// <param name="measure">Finds the target's rectangle on the screen.</param>
    public void Point(FingerPointerModel model, Func<Area> measure)
    {
        GameUi.Current.LayOut(); // the target may have been shown in this very call
        _measure = measure;
        var area = measure();
        _model.Value = model with { TargetScreenRect = area, BlockInput = IsWithinReach(model.Target, area) };
    }

    public void Withdraw()
    {
        _measure = null;
        _model.Value = null;
    }

    /// <summary>
    /// A hole in the wrong place would lock the player out: the window may be resized, and the target may move, fade away or be gone.
    /// </summary>
    public void Follow()
    {
        if (Model is not { } shown || _measure == null) return;
        if (shown.Target.IsDestroyed)
        {
            Withdraw();
            return;
        }
        var area = _measure();
        if (FindHidingList(shown.Target, area.Middle) is { Dragging: false } list) list.Show((UiRect)shown.Target.Transform);
        bool blocks = IsWithinReach(shown.Target, area);
        if (blocks != shown.BlockInput || !AreAlike(area, shown.TargetScreenRect))
            _model.Value = shown with { TargetScreenRect = area, BlockInput = blocks };
    }

    /// <summary>It points at the middle. An edge that is still to be seen would be the only thing left to click.</summary>
    private bool IsWithinReach(SceneObject target, Area area) =>
        GameScreen.Area.Contains(area.Middle) && !CanvasGroup.Hides(target)
        && FindHidingList(target, area.Middle) == null && !IsCovered(target, area.Middle);

    /// <summary>The list in which the target is scrolled out of sight.</summary>
    private static ScrollView? FindHidingList(SceneObject target, Vector2 point) =>
        target.GetAbove<ScrollView>() is { } list && !list.Viewport.Contains(point) ? list : null;

    /// <summary>Another screen may have opened over the target's: the player must be able to answer it.</summary>
    private bool IsCovered(SceneObject target, Vector2 point)
    {
        GameUi.Current.FindHits(point, _hits);
        var top = _hits.Select(static hit => hit.Object.GetAbove<Canvas>())
            .FirstOrDefault(static canvas => canvas?.Layer < CanvasLayer.Pointer);
        return top != null && Rank(top).CompareTo(target.GetAbove<Canvas>() is { } own ? Rank(own) : (CanvasLayer.Hud, int.MaxValue)) > 0;

        static (CanvasLayer, int) Rank(Canvas canvas) => (canvas.Layer, canvas.Order);
    }

    private static bool AreAlike(Area a, Area b) =>
        Vector4.DistanceSquared(new Vector4(a.Left, a.Bottom, a.Right, a.Top), new Vector4(b.Left, b.Bottom, b.Right, b.Top)) < 1;
}
