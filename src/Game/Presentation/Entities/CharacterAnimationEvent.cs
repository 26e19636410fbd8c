using Engine.Content;
using Engine.Figures;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Sound;
using R3;
using Talvik.Audio;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Presentation.Cameras;
using Talvik.Presentation.Effects;

namespace Talvik.Presentation.Entities;

/// <summary>
/// Turns the events of a body's clips into what is heard and seen: footsteps, sounds, a shaking camera, a weapon's trail.
/// </summary>
public sealed class CharacterAnimationEvent : Behaviour
{
    /// <summary>What the events of the clips do, besides the footstep of each "step".</summary>
    [Authored] private List<ClipEvent> _events = [];

    /// <summary>The body floats: its clips' steps are not heard.</summary>
    [Authored] private bool _isSilentOnFeet;

    [Authored] private Trail? _wpnTrail;

    /// <summary>A prop, and the place to which it is drawn as far as the constraint's weight says.</summary>
    [Authored] private Transform? _propBone, _constraint;

    [Inject("footstep", Optional = true)] private AudioDefinition? _footstepAudioDefinition;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly CameraService _cameraService = null!;

    private Animator? _animator;
    private AudioSource? _audioSource;
    private Character? _character;
    private Vector3 _propRest;
    private float _constraintWeight;

    public void SetCharacter(Character? character) => _character = character;

    public void FootstepSFX()
    {
        if (_audioSource != null) _footstepAudioDefinition?.UpdateSourceAndPlay(_audioSource);
    }

    public void PlaySFX(AudioDefinition sound) => sound.CreateSourceAndPlay(_character?.Transform ?? Transform);

    public void PlayDummyHitSound(AudioClip clip) => _audioSource?.Play(clip);

    public void CameraShake(float magnitude) => _cameraService.ShakeCamera(magnitude);

    /// <param name="state">1 shows the trail, anything else hides it.</param>
    public void EnableWeaponTrail(int state) => _wpnTrail?.Enabled = state == 1;

    /// <param name="value">0 leaves the prop where it rests, 1 puts it on the constraint.</param>
    public void SetConstraintWeight(float value) => _constraintWeight = value;

    protected override void OnStarted()
    {
        _audioSource = Object.Add<AudioSource>();
        _footstepAudioDefinition?.SetupSource(_audioSource);
        _propRest = _propBone?.LocalPosition ?? default;
        _animator = Object.Get<Animator>();
        _animator?.Happened += Follow;

        // Heroes outlive rooms, and each room has a floor of its own.
        Keep(_encounterService.ObserveEncounterPartyInitialised
            .Subscribe(_ => _footstepAudioDefinition = GameLoop.Current.Scenes.Active!.Container.Resolve<AudioDefinition>("footstep")));
    }

    protected override void OnFrame()
    {
        if (_propBone == null || _constraint == null)
        {
            NeedsFrames = false;
            return;
        }
        _propBone.LocalPosition = _propRest;
        _propBone.Position = Vector3.Lerp(_propBone.Position, _constraint.Position, _constraintWeight);
    }

    protected override void OnDestroyed() => _animator?.Happened -= Follow;

    private void Follow(string what)
    {
        if (what == "step" && !_isSilentOnFeet) FootstepSFX();
        foreach (var entry in _events)
        {
            if (entry.Name != what) continue;
            if (entry.Sound != null) PlaySFX(entry.Sound);
            if (entry.Clip != null) PlayDummyHitSound(entry.Clip);
            if (entry.CameraShake > 0) CameraShake(entry.CameraShake);
            if (entry.WeaponTrail is { } state) EnableWeaponTrail(state);
            if (entry.ConstraintWeight is { } weight) SetConstraintWeight(weight);
        }
    }

    /// <summary>What happens when a clip reaches an event. All but the name may be left out.</summary>
    public sealed class ClipEvent
    {
        /// <summary>As the clip names it: swing, hit, release, step, thud.</summary>
        public string Name = "";

        public AudioDefinition? Sound;

        /// <summary>Played on the body's own source, in the place of a footstep.</summary>
        public AudioClip? Clip;

        /// <summary>From 0 to 1.</summary>
        public float CameraShake;

        /// <summary>1 shows the weapon's trail, 0 hides it.</summary>
        public int? WeaponTrail;

        public float? ConstraintWeight;
    }
}
