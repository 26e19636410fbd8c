using Engine.Cameras;
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Combat;
using Talvik.Common.Objects;

namespace Talvik.Presentation;

/// <summary>Makes a showtime a moment: it is heard, and when it belongs to a supercharge the eye goes to whoever casts before it sees what comes of it.</summary>
public sealed class ShowTimeMoments : Behaviour
{
    [Authored(Required = true)] private CameraRig _rig = null!;

    /// <summary>Around whoever casts a supercharge.</summary>
    [Authored] private AbilityVisualEffect? _superchargeEffect;
    [Authored] private AudioDefinition? _superchargeSound;
    [Authored] private AudioDefinition? _beginSound;
    [Authored] private AudioDefinition? _endSound;

    /// <summary>How near the eye comes, and for how many seconds.</summary>
    [Authored] private float _closeness = 0.5f;
    [Authored] private float _closeTime = 0.55f;

    [Inject] private readonly CombatService _combatService = null!;

    private Ability? _shown;
    private float _timeLeft;

    protected override void OnStarted() => Keep(_combatService.ObserveShowTimeInstance.DistinctUntilChanged().Subscribe(Follow));

    protected override void OnFrame()
    {
        if (_timeLeft <= 0) return;
        _timeLeft -= GameTime.RealDelta;
        if (_timeLeft <= 0) _rig.MomentShare = 0;
    }

    private void Follow(ShowTimeInstance now)
    {
        if (now.Ability == null && _shown != null) _endSound?.CreateSourceAndPlay();
        if (now.Ability != null && _shown == null) _beginSound?.CreateSourceAndPlay();
        _shown = now.Ability;
        _rig.MomentShare = 0;
        if (now is not { Ability.Type: AbilityType.SuperchargeAbility, Stats: { } caster } || EngineObjectUtils.IsNull(caster)) return;
        (_rig.Moment, _rig.MomentShare, _timeLeft) = (caster.Transform, _closeness, _closeTime);
        _superchargeSound?.CreateSourceAndPlay();
        _superchargeEffect?.Copy(caster.Transform.Position, caster.Transform.Rotation).SetupVFX();
    }
}
