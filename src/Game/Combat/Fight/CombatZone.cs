/*
 * Runs a list of authored states one after another while enabled, each lasting until its
 * conditions all hold. Enabling starts at the first state, follows how many party members are
 * alive, and registers the zone with the combat service; disabling ends the subscriptions and the
 * registration. Contacts change a count of heroes inside, which decides when the current state's
 * OnEnter and OnLeave are called. After the last state the zone reports itself complete.
 */
using Engine.Content;
using Engine.Diagnostics;
using Engine.Injection;
using Engine.Objects;
using Engine.Physics;
using Engine.Streams;
using R3;
using Talvik.Common.Objects;
using Talvik.Common.Streams;
using Talvik.Entities;
using Talvik.Parties;

namespace Talvik.Fight;

/// <summary>A trigger volume that goes through authored states, and tells each when the whole party has come in or has left.</summary>
public sealed class CombatZone : Behaviour, IContactListener
{
    [Authored] private List<CombatZoneState> _states = [];

    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly CombatService _combatService = null!;

    private readonly CurrentValue<bool> _isCombatZoneComplete = new(false);
    private readonly CompositeDisposable _disposable = [];
    private IDisposable? _partyDisposable;
    private CombatZoneState? _currentState;
    private int _liveCharactersInParty, _charactersInZone;

    public Observable<bool> IsCombatZoneComplete => _isCombatZoneComplete;

    public void OnEntered(Collider other)
    {
        if (!Counts(other)) return;
        // With three alive, the first two entries only raise the count; the third makes 3 == 3 and
        // calls OnEnter.
        if (++_charactersInZone > _liveCharactersInParty)
        {
            Log.Info("Too many player characters entering the zone, check if characters have double colliders");
            _charactersInZone = _liveCharactersInParty;
        }
        if (_charactersInZone == _liveCharactersInParty) _currentState!.OnEnter?.Invoke();
    }

    public void OnLeft(Collider other)
    {
        if (Counts(other) && _charactersInZone > 0 && --_charactersInZone == 0) _currentState!.OnLeave?.Invoke();
    }

    protected override void OnEnabled()
    {
        _isCombatZoneComplete.Value = false; // first, or a zone whose conditions hold already would end as not complete
        EnterState(0);
        _partyDisposable = _partyService.ObservePlayerPartyMembers.WhoIsDead()
            .Subscribe(dead => _liveCharactersInParty = dead.Count(static isDead => !isDead));
        _combatService.RegisterCombatZone(this);
    }

    protected override void OnDisabled()
    {
        // Clear, not Dispose: a disposed composite would at once dispose whatever the next
        // OnEnabled adds to it.
        _disposable.Clear();
        _partyDisposable?.Dispose();
        _combatService.UnregisterCombatZone(this);
    }

    /// <summary>
    /// Being true also proves that _currentState is not null, which both contact methods rely on.
    /// </summary>
    private bool Counts(Collider other) => _currentState is { IsComplete: false }
        && other.Object.Get<Character>() is { } hero && _partyService.LocalPlayerPartyValue?.Members.Contains(hero) == true;

    private void EnterState(int index)
    {
        if (index >= _states.Count)
        {
            // _currentState stays on the last, completed state, so Counts turns down later
            // contacts.
            _isCombatZoneComplete.Value = true;
            return;
        }
        var state = _currentState = _states[index];
        state.IsComplete = false;
        // Of two conditions, [true, false] is passed over and [true, true] ends the state; Take(1)
        // keeps later changes from ending it twice.
        _disposable.Add(state.CompleteConditions.Select(static condition => condition.ConditionCompleteObservable).CombineLatestList()
            .Where(static conditions => !conditions.Contains(false)).Take(1).Subscribe(_ =>
            {
                // Set before OnComplete, so that contacts caused by its calls no longer count for
                // this state.
                state.IsComplete = true;
                state.OnComplete?.Invoke();
                EnterState(index + 1);
            }));
    }
}

public sealed class CombatZoneState
{
    public bool IsComplete;

    /// <summary>Called when all living members of the party are inside.</summary>
    public AuthoredCalls? OnEnter;

    /// <summary>Called when the last member has left.</summary>
    public AuthoredCalls? OnLeave;
    public AuthoredCalls? OnComplete;

    /// <summary>The state is complete when all of these hold.</summary>
    public List<ICompleteCondition> CompleteConditions = [];
}
