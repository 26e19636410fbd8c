using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Rendering;
using Engine.Ui;

namespace Talvik.UI;

/// <summary>Keeps a piece of interface inside the part of the screen that nothing hides, whatever becomes of the screen.</summary>
public sealed class SafeAreaHelper : Behaviour
{
    [Authored] private UiRect? _safeAreaTransform;

    /// <summary>The screen has another size.</summary>
    public static event Action? OnResolutionOrOrientationChanged
    {
        add => All.Resized += value;
        remove => All.Resized -= value;
    }

    private static Watch All => GameLoop.Current.Own<Watch>();

    public void ApplySafeArea()
    {
        if (_safeAreaTransform == null) return;
        var (size, area) = (GameScreen.Size, GameScreen.SafeArea);
        _safeAreaTransform.AnchorMin = new Vector2(area.Left, area.Bottom) / size;
        _safeAreaTransform.AnchorMax = new Vector2(area.Right, area.Top) / size;
    }

    protected override void OnCreated()
    {
        if (All.Helpers.Count == 0) All.Last = (GameScreen.Size, GameScreen.SafeArea);
        All.Helpers.Add(this);
        ApplySafeArea();
    }

    /// <summary>The first helper watches the screen for all of them.</summary>
    protected override void OnFrame()
    {
        var all = All;
        if (all.Helpers[0] != this) return;
        var now = (GameScreen.Size, GameScreen.SafeArea);
        if (now == all.Last) return;
        bool isResized = now.Size != all.Last.Size;
        all.Last = now;
        foreach (var helper in all.Helpers) helper.ApplySafeArea();
        if (isResized) all.Resized?.Invoke();
    }

    protected override void OnDestroyed() => All.Helpers.Remove(this);

    /// <summary>What all helpers of a game share.</summary>
    private sealed class Watch
    {
        public readonly List<SafeAreaHelper> Helpers = [];
        public (Vector2 Size, Area SafeArea) Last;
        public Action? Resized;
    }
}
