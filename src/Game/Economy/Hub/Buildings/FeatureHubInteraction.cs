using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Audio;
using Talvik.Common.Tween;
using Talvik.UI;

namespace Talvik.Hub;

/// <summary>A building that opens a feature, once the player has reached its level and unlocked it with a click.</summary>
public abstract class FeatureHubInteraction : HubInteraction
{
    /// <summary>Played when the building is unlocked.</summary>
    [Authored] private AbstractTweener? _animation;

    /// <summary>Heard when the building is unlocked.</summary>
    [Authored] private AudioDefinition? _unlockSound;

    /// <summary>Seen over the roof when the building is unlocked.</summary>
    [Authored] private AbilityVisualEffect? _celebration;

    [Inject] private readonly AudioService _audioService = null!;

    private HubInteractionState _interactionState;
    private int _levelRequirement;

    public override HubInteractionState InteractionState => _interactionState;
    public override string UnlockText => UnlocksAt(_levelRequirement);

    public override Observable<HubInteractionState> ObserveInteractionState() => HubService.ObserveBuildingState(Building);

    public override void Unlock()
    {
        HubService.UnlockBuilding(Building);
        _animation?.Play();
        _audioService.PlaySFX(_unlockSound);
        _celebration?.Copy(Transform.Position, Quaternion.Identity).SetupVFX();
    }

    /// <summary>The feature's badge, hidden until the building is unlocked.</summary>
    protected Observable<CtaModel> WhileUnlocked(Observable<CtaModel> badge) =>
        badge.CombineLatest(ObserveInteractionState(), static (cta, state) => state == HubInteractionState.Unlocked ? cta : new CtaModel());

    protected override void OnCreated()
    {
        Keep(HubService.ObserveBuildingLevelRequirement(Building).Subscribe(level => _levelRequirement = level));
        Keep(ObserveInteractionState().Subscribe(state => ShowMaterial(_interactionState = state)));
    }
}
