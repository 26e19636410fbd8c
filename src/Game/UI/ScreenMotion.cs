using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Common.Tween;

namespace Talvik.UI;

/// <summary>Lets a screen come and go with motion. While it leaves it no longer takes clicks.</summary>
public sealed class ScreenMotion : Behaviour
{
    [Authored(Required = true)] private CanvasGroup _group = null!;
    [Authored(Required = true)] private AbstractTweener _enter = null!;
    [Authored(Required = true)] private AbstractTweener _leave = null!;

    private readonly Event<Unit> _leaving = new();
    private bool? _isShown;

    /// <summary>The screen was seen, and begins its motion out.</summary>
    public Observable<Unit> Leaving => _leaving;

    /// <summary>Switches the object, by its motion if it has one.</summary>
    public static void Switch(SceneObject screen, bool isShown)
    {
        if (screen.Get<ScreenMotion>() is { } motion) motion.Show(isShown);
        else screen.Active = isShown;
    }

    private void Show(bool isShown)
    {
        if (_isShown == isShown && (!isShown || Object.Active)) return; // its owner may have switched it off to restart its entrance
        bool wasSeen = _isShown == true && Object.ActiveInScene;
        _isShown = isShown;
        _group.BlocksPointer = isShown;
        if (isShown)
        {
            _leave.Stop();
            Object.Active = true;
            _enter.Play();
        }
        else if (wasSeen) Leave().Detach();
        else Object.Active = false;
    }

    private async Task Leave()
    {
        _enter.Stop();
        _leaving.Publish(Unit.Default);
        await _leave.PlayTask();
        Object.Active = false;
    }
}
