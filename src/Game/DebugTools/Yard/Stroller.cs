/*
 * Joins walking, animation and sound. GoTo gives the walker its goal; each frame the walker's
 * speed sets the animator's blend, and the animator's "step" events come back as a sound and as
 * Stepped for listeners.
 */
using Engine.Content;
using Engine.Figures;
using Engine.Navigation;
using Engine.Objects;
using Engine.Sound;

namespace Talvik.DebugTools.Yard;

/// <summary>A hero who walks about the yard: the legs keep pace with the way, and every step is heard.</summary>
public sealed class Stroller : Behaviour
{
    private const float StandingSpeed = 0.15f;

    [Authored] private AudioClip[] _steps = [];

    private Animator _animator = null!;
    private Walker _walker = null!;
    private AudioSource _feet = null!;
    private int _step;

    public event Action? Stepped;

    public void GoTo(Vector3 place) => _walker.Destination = place;

    protected override void OnCreated()
    {
        _animator = Object.Get<Animator>()!;
        _walker = Object.Get<Walker>()!;
        _feet = Object.Get<AudioSource>()!;
        _animator.Happened += Hear;
    }

    protected override void OnFrame()
    {
        float speed = _walker.Velocity.Length();
        // Slow drifting counts as standing, and the blend ends at 1: speed 0.1 gives 0, 0.6 gives
        // 0.6 and 3 gives 1.
        _animator.States.SetFloat("BlendY", speed < StandingSpeed ? 0 : MathF.Min(1, speed));
    }

    private void Hear(string what)
    {
        if (what != "step") return;
        // The clips take turns: three of them play as 0, 1, 2, 0.
        _feet.Play(_steps[_step++ % _steps.Length]);
        Stepped?.Invoke();
    }
}
