using System.Collections;
using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using Engine.Ui;
using Engine.Values;
using R3;

namespace Talvik.UI;

/// <summary>
/// A button that has to be held until its bar is full. Let go, the bar drains. Keys and auto-play only click: for them it fills by itself.
/// </summary>
public sealed class HoldToSelect : Behaviour, IPointerDown, IPointerUp
{
    /// <summary>The colour of the button's image while it is held.</summary>
    [Authored] private Colour _holdDownTint = new(0.5f, 0.5f, 0.5f);
    [Authored] private Image? _buttonImage;

    /// <summary>Shown while there is any progress.</summary>
    [Authored] private SceneObject? _progressBar;
    [Authored] private ProgressFill[] _progressBarFills = [];

    /// <summary>Seconds of real time from empty to full.</summary>
    [Authored] private float _holdDuration = 0.8f;

    private readonly Event<Unit> _selected = new();
    private Colour? _originalButtonColour;
    private float _progress;
    private long _letGoInFrame = -1;
    private Routine? _routine;

    /// <summary>Fires once for each completed hold.</summary>
    public Observable<Unit> ObserveSelected() => _selected;

    /// <summary>Cancels the hold.</summary>
    public void Reset()
    {
        _routine?.Stop();
        Show(0);
        RestoreColour();
    }

    public void OnPointerDown(PointerPress press)
    {
        if (Object.Get<Control>() is { IsUsable: false }) return;
        _originalButtonColour ??= _buttonImage?.Colour;
        _buttonImage?.Colour = _holdDownTint;
        Move(filling: true);
    }

    public void OnPointerUp(PointerPress press)
    {
        _letGoInFrame = GameTime.Frame;
        RestoreColour();
        if (Runs) Move(filling: false);
    }

    protected override void OnCreated()
    {
        if (Object.Get<Button>() is { } button) Keep(button.Clicked.Subscribe(_ => FillForKey()));
    }

    protected override void OnEnabled() => Reset();

    /// <summary>The pointer clicks too, in the very moment in which it lets go.</summary>
    private void FillForKey()
    {
        if (GameTime.Frame != _letGoInFrame) Move(filling: true);
    }

    private void Move(bool filling)
    {
        _routine?.Stop();
        _routine = Run(Steps(filling));
    }

    private IEnumerator Steps(bool filling)
    {
        while (true)
        {
            float step = _holdDuration > 0 ? GameTime.RealDelta / _holdDuration : 1;
            Show(Math.Clamp(_progress + (filling ? step : -step), 0, 1));
            if (_progress == (filling ? 1 : 0)) break;
            yield return null;
        }
        if (!filling) yield break;
        Show(0);
        _selected.Publish(Unit.Default);
    }

    private void Show(float progress)
    {
        _progress = progress;
        _progressBar?.Active = progress > 0;
        foreach (var bar in _progressBarFills)
        {
            if (bar.Colour != null) bar.Fill.Colour = bar.Colour.At(progress);
            if (bar.Stretches) bar.Fill.Rect.AnchorMax = new Vector2(progress, 1);
            else bar.Fill.FillAmount = progress;
        }
    }

    private void RestoreColour()
    {
        if (_originalButtonColour is { } colour) _buttonImage?.Colour = colour;
    }

    public struct ProgressFill
    {
        [Authored(Required = true)] public Image Fill;

        /// <summary>The image's colour from empty to full.</summary>
        public Gradient? Colour;

        /// <summary>The image's rectangle grows, instead of its fill.</summary>
        public bool Stretches;
    }
}
