using Engine.Animation;
using Engine.Content;
using Engine.Figures;
using Engine.Objects;
using Talvik.Entities;

namespace Talvik.Presentation.Entities;

/// <summary>Tells a body's states how fast it runs, and when it has stopped all of a sudden.</summary>
public sealed class AnimatorBehaviour_RunStop : Behaviour
{
    private const float NearlyStill = 0.1f, SuddenLoss = 0.9f;
    private static readonly int Speed = NameHash.Of("Speed"), RunStop = NameHash.Of("RunStop");

    [Authored(Required = true)] private Animator _animator = null!;

    /// <summary>The state in which it watches.</summary>
    [Authored] private string _state = EntityAnimationsHandler.MOVEMENT_ANIM_NAME;

    protected override void OnFrame()
    {
        var states = _animator.States;
        if (states.Current.Name != _state) return;
        float previous = states.GetFloat(Speed), x = states.GetFloat(EntityAnimationsHandler.BlendX),
            y = states.GetFloat(EntityAnimationsHandler.BlendY);
        float speed = x * x + y * y;
        states.SetFloat(Speed, speed);
        if (speed < NearlyStill && previous * previous - speed > SuddenLoss * previous * previous) states.SetTrigger(RunStop);
    }
}
