/*
 * Switches a hero between its encounter controller, its idle controller and neither. Subscriptions
 * made in OnStarted only store flags; OnFrame turns the flags into one wanted state and calls
 * Apply when that differs from the current one. Several flags that change within a frame therefore
 * cause one switch at most.
 */
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Cutscenes;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Player;

namespace Talvik.Controllers;

/// <summary>Decides in each frame which controller a hero follows.</summary>
public sealed class CharacterControllerState : Behaviour
{
    [Inject] private readonly IPlayerService _playerService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly CutsceneService _cutsceneService = null!;

    private readonly CurrentValue<CharacterBehaviourStates> _characterBehaviourState = new(CharacterBehaviourStates.Idle);
    private Behaviour _encounterController = null!, _idleController = null!;
    /// <summary>
    /// The last two start as true, so OnFrame keeps the hero inactive until both subscriptions have
    /// delivered a value.
    /// </summary>
    private bool _stayIdle, _showtimeActive = true, _cutsceneActive = true;

    public CharacterBehaviourStates CharacterBehaviourState => _characterBehaviourState.Value;
    public Observable<CharacterBehaviourStates> ObserveCharacterBehaviourState => _characterBehaviourState;

    protected override void OnStarted()
    {
        _encounterController = Object.Get<EncounterCharacterController>()!;
        _idleController = Object.Get<IdleCharacterController>()!;
        var stats = Object.Get<Character>()!.Stats;
        Keep(_playerService.ObserveGoIdle.Subscribe(idle => _stayIdle = idle));
        // A hero's own showtime does not stop it, only somebody else's; a cleared showtime has no
        // Ability and so frees everybody.
        Keep(_combatService.ObserveShowTimeInstance.Subscribe(showTime =>
            _showtimeActive = showTime.Ability != null && showTime.Stats != stats));
        Keep(_cutsceneService.ObserveCutsceneActive.Subscribe(active => _cutsceneActive = active));
        // OnFrame applies only changes, so this first call is what brings both Enabled flags in
        // line with the starting state.
        Apply(CharacterBehaviourStates.Idle);
    }

    protected override void OnFrame()
    {
        // The order is the priority: a hero told to stay idle during a cutscene becomes Inactive,
        // and Idle only once the cutscene ends.
        var wanted = _showtimeActive || _cutsceneActive ? CharacterBehaviourStates.Inactive
            : _stayIdle ? CharacterBehaviourStates.Idle
            : CharacterBehaviourStates.Encounter;
        if (wanted != CharacterBehaviourState) Apply(wanted);
    }

    private void Apply(CharacterBehaviourStates state)
    {
        _characterBehaviourState.Value = state;
        // Inactive matches neither comparison, so both controllers go off.
        _encounterController.Enabled = state == CharacterBehaviourStates.Encounter;
        _idleController.Enabled = state == CharacterBehaviourStates.Idle;
    }
}

public enum CharacterBehaviourStates
{
    Idle = 0,
    Encounter = 1,

    /// <summary>During cutscenes and others' showtimes: no controller runs, but a begun walk goes on.</summary>
    Inactive = 2,
}
