using Engine.Animation;
using Engine.Figures;
using Engine.Objects;

namespace Talvik.Entities;

/// <summary>Passes requests on to an entity's animator, and drops them while there is no active one.</summary>
public class BaseAnimationsHandler : Behaviour
{
    private protected Animator? Animator { get; private set; }

    /// <param name="model">The body, or none to look for one below this object.</param>
    public void Setup(SceneObject? model) => Animator = (model ?? Object).GetBelow<Animator>(withInactive: true);

    public void SetBool(string parameter, bool value) => SetBool(NameHash.Of(parameter), value);
    public void SetInteger(string parameter, int value) => SetInteger(NameHash.Of(parameter), value);
    public void SetFloat(string parameter, float value) => SetFloat(NameHash.Of(parameter), value);
    public void SetTrigger(string parameter) => SetTrigger(NameHash.Of(parameter));

    public void SetBool(int parameter, bool value)
    {
        if (CanStartAnimation()) Animator!.States.SetBool(parameter, value);
    }

    public void SetInteger(int parameter, int value)
    {
        if (CanStartAnimation()) Animator!.States.SetInteger(parameter, value);
    }

    public void SetFloat(int parameter, float value)
    {
        if (CanStartAnimation()) Animator!.States.SetFloat(parameter, value);
    }

    public void SetTrigger(int parameter)
    {
        if (CanStartAnimation()) Animator!.States.SetTrigger(parameter);
    }

    /// <param name="normalizedTime">Where to begin, from 0 to 1.</param>
    public void Play(string state, float normalizedTime = 0)
    {
        if (CanStartAnimation()) Animator!.States.Play(state, normalizedTime);
    }

    public void Play(int state, float normalizedTime = 0)
    {
        if (CanStartAnimation()) Animator!.States.Play(state, normalizedTime);
    }

    /// <summary>Advances the animator by this many seconds.</summary>
    public void UpdateAnim(float step)
    {
        if (CanStartAnimation()) Animator!.Advance(step);
    }

    public void SetLayerWeight(int layer, int weight) => Animator?.SetLayerWeight(layer, weight);

    /// <summary>Seconds of the present state; 0 without an animator.</summary>
    public float GetCurrentAnimationLength() => Animator == null ? 0 : Animator.States.Length;

    public virtual bool CanStartAnimation() => Animator is { Runs: true };

    protected override void OnStarted()
    {
        if (Animator == null) Setup(null);
    }
}
