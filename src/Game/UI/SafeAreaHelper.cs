using Engine.Content;
using Engine.Objects;
using Engine.Rendering;
using Engine.Ui;

namespace Talvik.UI;

/// <summary>Keeps a piece of interface inside the part of the screen that nothing hides, whatever becomes of the screen.</summary>
public sealed class SafeAreaHelper : Behaviour
{
    [field: ThreadStatic] private static List<SafeAreaHelper> Helpers => field ??= [];

    private static (Vector2 Size, Area SafeArea) _last;

    [Authored] private UiRect? _safeAreaTransform;

    /// <summary>The screen has another size.</summary>
    public static event Action? OnResolutionOrOrientationChanged;

    public void ApplySafeArea()
    {
        if (_safeAreaTransform == null) return;
        var (size, area) = (GameScreen.Size, GameScreen.SafeArea);
        _safeAreaTransform.AnchorMin = new Vector2(area.Left, area.Bottom) / size;
        _safeAreaTransform.AnchorMax = new Vector2(area.Right, area.Top) / size;
    }

    protected override void OnCreated()
    {
        if (Helpers.Count == 0) _last = (GameScreen.Size, GameScreen.SafeArea);
        Helpers.Add(this);
        ApplySafeArea();
    }

    /// <summary>The first helper watches the screen for all of them.</summary>
    protected override void OnFrame()
    {
        if (Helpers[0] != this) return;
        var now = (GameScreen.Size, GameScreen.SafeArea);
        if (now == _last) return;
        bool isResized = now.Size != _last.Size;
        _last = now;
        foreach (var helper in Helpers) helper.ApplySafeArea();
        if (isResized) OnResolutionOrOrientationChanged?.Invoke();
    }

    protected override void OnDestroyed() => Helpers.Remove(this);
}
