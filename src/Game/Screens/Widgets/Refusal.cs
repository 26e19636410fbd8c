/*
 * Answers a press on a disabled control with a sound, an event and a sideways shake. Presses and
 * outside callers meet in Refuse, which starts Shake; _rest holds the home position and marks a
 * shake in progress until Settle clears it.
 */
using System.Collections;
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Audio;

namespace Talvik.Screens.Widgets;

/// <summary>Lets a button that is grey or locked shake its head when it is pressed.</summary>
public sealed class Refusal : UiBehaviour, IPointerDown
{
    private const float Seconds = 0.24f, Reach = 6, Shakes = 3;

    [Authored] private AudioDefinition? _sound;

    [Inject] private readonly AudioService _audioService = null!;

    private readonly Event<Unit> _refused = new();

    /// <summary>Where the button belongs, while it shakes.</summary>
    private Vector2? _rest;

    /// <summary>For whoever can tell why.</summary>
    public Observable<Unit> Refused => _refused;

    public void OnPointerDown(PointerPress press)
    {
        if (Object.Get<Control>() is { Interactable: false } or { Enabled: false }) Refuse();
    }

    public void Refuse()
    {
        // A refusal during a shake is dropped, since it would take a displaced position for the
        // rest.
        if (_rest != null || !Runs) return;
        _audioService.PlaySFX(_sound);
        _refused.Publish(Unit.Default);
        Run(Shake());
    }

    /// <summary>
    /// Cut short, a shake must still clear _rest, or Refuse would stay blocked.
    /// </summary>
    protected override void OnDisabled() => Settle();

    private IEnumerator Shake()
    {
        _rest = Rect.AnchoredPosition;
        for (float time = 0; time < Seconds; time += GameTime.RealDelta)
        {
            // Three full swings of 0.08 s each: at 0.02 s the sine is 1 and the offset 6.
            Rect.AnchoredPosition = _rest.Value + new Vector2(Reach * MathF.Sin(time / Seconds * Shakes * MathF.Tau), 0);
            yield return null;
        }
        Settle();
    }

    private void Settle()
    {
        if (_rest is { } rest) Rect.AnchoredPosition = rest;
        _rest = null;
    }
}
