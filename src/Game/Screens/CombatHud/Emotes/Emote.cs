using System.Collections;
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Talvik.Presentation.Cameras;

namespace Talvik.Screens.CombatHud;

/// <summary>A picture that floats up over a character. It is drawn with the interface, so it always faces the camera.</summary>
public sealed class Emote : Behaviour
{
    [Authored(Required = true)] private Image _spriteRenderer = null!;
    [Authored(Required = true)] private EmoteDatabase _emoteDatabase = null!;

    [Inject] private readonly CameraService _cameraService = null!;

    /// <param name="moveTransform">What hops, if anything.</param>
    /// <returns>Seconds for which the character is busy; 0 for an unknown name, which shows nothing.</returns>
    public float TriggerEmote(string emoteName, Transform? moveTransform)
    {
        if (_emoteDatabase.GetValue(emoteName) is not { } entry)
        {
            Object.Destroy();
            return 0;
        }
        _spriteRenderer.Sprite = entry.Sprite;
        entry.AnimateEmote(this, moveTransform, _spriteRenderer);
        return entry.Duration;
    }

    internal void Animate(IEnumerator steps) => Run(steps);

    protected override void OnPlacing()
    {
        var seen = _cameraService.MainCamera is { } camera ? ScreenAnchor.Find(camera.View, Transform.Position, topMargin: 0) : null;
        _spriteRenderer.Enabled = seen != null;
        if (seen is { } position) ((UiRect)_spriteRenderer.Transform).ScreenPosition = position;
    }
}
