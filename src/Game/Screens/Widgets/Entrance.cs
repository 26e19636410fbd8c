using System.Collections;
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using Talvik.Audio;

namespace Talvik.Screens.Widgets;

/// <summary>Lets a piece of interface come in with one of the usual motions, each time that it is shown. It runs in real time.</summary>
public sealed class Entrance : UiBehaviour
{
    [Authored] private Motion _motion;

    /// <summary>Seconds for which it stays unseen.</summary>
    [Authored] private float _delay;

    /// <summary>Seconds added to the delay for each sibling before it, for the items of a list.</summary>
    [Authored] private float _stagger;

    /// <summary>The item of a list whose siblings are counted, if this is only a part of it.</summary>
    [Authored] private SceneObject? _listItem;

    /// <summary>Seconds that the motion takes.</summary>
    [Authored(Min = 0.01)] private float _duration = 0.25f;

    /// <summary>Where it starts, in units from its place. Not for children of a row, column or grid.</summary>
    [Authored] private Vector2 _way;

    /// <summary>The most degrees by which it comes to rest crooked. Each item of a list leans another way.</summary>
    [Authored] private float _lean;
    [Authored] private AudioDefinition? _sound;

    [Inject] private readonly AudioService _audioService = null!;

    private CanvasGroup _group = null!;
    private (Vector3 Scale, Quaternion Rotation, Vector2 Position) _rest;

    public enum Motion
    {
        /// <summary>A sticker: from larger and a little turned.</summary>
        Slap,

        /// <summary>Grows from nothing, a little too far.</summary>
        Pop,

        /// <summary>Only fades in, and goes its way.</summary>
        Slide,

        /// <summary>Swings out about its pivot and comes to rest.</summary>
        Swing,
    }

    protected override void OnCreated()
    {
        _group = Object.Get<CanvasGroup>() ?? Object.Add<CanvasGroup>();
        _rest = (Rect.LocalScale, Rect.LocalRotation, Rect.AnchoredPosition);
    }

    protected override void OnEnabled() => Run(Enter());

    private IEnumerator Enter()
    {
        Pose(0);
        yield return null; // screens that hide themselves at their start make no sound
        yield return new Pause(_delay + _stagger * (_listItem ?? Object).Order, scaled: false);
        _audioService.PlaySFX(_sound);
        for (float time = 0; time < _duration; time += GameTime.RealDelta)
        {
            Pose(time / _duration);
            yield return null;
        }
        Pose(1);
    }

    private void Pose(float part)
    {
        float rest = 1 - part, settled = 1 - rest * rest * rest, sprung = 1 + rest * rest * (1.7f - 2.7f * rest);
        var (scale, degrees) = _motion switch
        {
            Motion.Slap => (float.Lerp(1.3f, 1, sprung), 6 * (1 - settled)),
            Motion.Pop => (float.Lerp(0.2f, 1, sprung), 0),
            Motion.Swing => (1, 5 * rest * MathF.Sin(part * 3 * MathF.PI)),
            _ => (1f, 0f),
        };
        if (_lean != 0) degrees += _lean * MathF.Sin(1 + 2.4f * (_listItem ?? Object).Order);
        _group.Alpha = _motion == Motion.Swing ? 1 : Math.Min(1, part * 3);
        Rect.LocalScale = _rest.Scale * new Vector3(scale, scale, 1);
        Rect.LocalRotation = _rest.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(degrees));
        if (_way != Vector2.Zero) Rect.AnchoredPosition = _rest.Position + _way * (1 - settled);
    }
}
