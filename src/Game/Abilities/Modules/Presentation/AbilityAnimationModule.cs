using Engine.Animation;
using Engine.Content;
using Engine.Loop;
using Talvik.Common.Maths;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>Plays an animation on the caster.</summary>
public class AbilityAnimationModule : AbilityModule
{
    /// <summary>Seconds by which a cancelled animation is advanced, so that the body is back in its usual pose.</summary>
    private const float SettlingTime = 1;

    [Authored] private AnimationHandling _animationType;

    /// <summary>The state to play, or the trigger to set.</summary>
    [Authored(Names = NameKind.Animation)] private string _animationString = "";

    /// <summary>Uses the override length in seconds instead of the clip's own.</summary>
    [Authored] private bool _useAnimationLengthOverride;
    [Authored] private float _animationLengthOverride;

    /// <summary>The cast lasts until the animation has ended.</summary>
    [Authored] private bool _waitForAnimationFinish;

    /// <summary>The caster turns to the first target, or else to its current one.</summary>
    [Authored] private bool _faceFirstTarget;

    private int _animationHash;

    public override ModuleLimitation Limitation => ModuleLimitation.CharacterSpecific;
    public string AnimationString => _animationString;
    public AnimationHandling AnimationType => _animationType;

    public override void Setup(Ability ability)
    {
        base.Setup(ability);
        _animationHash = NameHash.Of(_animationString);
    }

    public override void Activate(BaseStats[] targets)
    {
        if (AbilitySource.AnimationsHandler is not { } body || _animationString.Length == 0) return;
        PlayAnimation(targets, AbilitySource);
        if (_waitForAnimationFinish)
            StayActive(_useAnimationLengthOverride ? _animationLengthOverride : body.GetCurrentAnimationLength()).Detach();
    }

    public override void Cancel()
    {
        var body = AbilitySource.AnimationsHandler;
        if (_animationType == AnimationHandling.Clip) body?.Play(EntityAnimationsHandler.MOVEMENT_ANIM_NAME);
        body?.UpdateAnim(SettlingTime);
        base.Cancel();
    }

    public void PlayAnimation(BaseStats[] targets, AbstractAbilitySet abilitySet)
    {
        if (_faceFirstTarget && BaseAbility.CastType == AbilityCastType.Target && FindFacingTarget(targets) is { } target)
            AbilitySource.Transform.FaceUpright(target.Transform.Position);
        if (_animationType == AnimationHandling.Clip) abilitySet.AnimationsHandler?.Play(_animationHash);
        else if (_animationType == AnimationHandling.Trigger) abilitySet.AnimationsHandler?.SetTrigger(_animationHash);
    }

    private BaseStats? FindFacingTarget(BaseStats[] targets) =>
        targets is [{ IsDestroyed: false } first, ..] ? first : AbilitySource.ComponentCache.GetCachedComponent<TargetTracker>()?.Target;
}

/// <summary>How an animation is asked for.</summary>
public enum AnimationHandling
{
    Trigger = 0,
    Clip = 1,

    /// <summary>Starts nothing.</summary>
    Bool = 2,
}
