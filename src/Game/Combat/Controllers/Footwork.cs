using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Controllers;

/// <summary>
/// Leads a fighter who has come near its target: to a free place around it, and between its blows to a better one. While others stand all
/// around the target it waits behind them, or strikes somebody else.
/// </summary>
public sealed class Footwork : Behaviour
{
    /// <summary>Who strikes farther than this reaches over the others, and needs no place in front.</summary>
    private const float LongestArm = 5;

    /// <summary>Metres from its target within which somebody joins a fight: clear of the heroes there, and still in the picture.</summary>
    private const float JoinsWithin = 3.2f;

    /// <summary>Metres out of reach from which on it looks for a place.</summary>
    private const float Near = 2 * StagePlace.OneStep;

    /// <summary>The share of its reach at which it likes to stand, so that a small push does not send it on its way again.</summary>
    private const float ArmLength = 0.95f;

    /// <summary>Who gets on by fewer metres from one look to the next is stuck.</summary>
    private const float LeastStep = 0.15f;

    /// <summary>Looks in vain after which it goes for anybody else.</summary>
    private const int MostLooks = 5;

    /// <summary>
    /// Seconds until it thinks again: whoever was stuck goes past others, whoever turned to somebody else comes back, and whoever stood
    /// still makes a step to the side. A fight in which nobody moves looks dead.
    /// </summary>
    private const float Resolve = 3;

    /// <summary>
    /// Seconds for which somebody great keeps to its way back to the middle, so that heroes who stand in it can make room.
    /// </summary>
    private const float Insists = 1.5f;

    /// <summary>Seconds from one look around to the next.</summary>
    [Authored] private float _interval = 0.4f;

    /// <summary>
    /// Seconds for which somebody who was pushed out of reach is awaited. Following at once would lead the fight to the wall.
    /// </summary>
    [Authored] private float _patience;

    private AbilitySet _abilitySet = null!;
    private CharacterMovement _movement = null!;
    private StagePlace _stagePlace = null!;
    private BaseStats? _met, _instead;
    private Vector3 _place, _lastSeen;
    private float _sinceLook, _sinceMet, _sinceStuck = Resolve, _sinceTurned, _sinceStep = Resolve, _sinceHeap;
    private int _looksInVain;
    private bool _isInHeap, _comesBack;

    /// <summary>Where it passes somebody great on its way.</summary>
    private Vector3? _corner;

    /// <summary>Where its last step has brought it: 1 or -1, or 0 for where it began.</summary>
    private int _aside;

    /// <summary>It has come so near to its target that nobody else is to send it anywhere.</summary>
    public bool Leads { get; private set; }

    /// <summary>
    /// Somebody great comes out from among the heroes, or back to the middle of the floor, before it strikes again: its next blow may keep
    /// it there for long.
    /// </summary>
    public bool LeavesHeap => (_comesBack || (_isInHeap && _stagePlace.IsGreat)) && Goal != null && _sinceHeap < Resolve;

    /// <summary>The place to which it is on its way.</summary>
    public Vector3? Goal => _movement.NavigationTarget is { } goal && (goal == _place || goal == _corner) ? _place : null;

    private float Reach => _abilitySet.ActionList[0].MaxRange;

    /// <summary>To be called in every frame in which the fighter can act.</summary>
    /// <returns>Whom to strike: the target, or somebody else while others stand all around it.</returns>
    public BaseStats? Step(BaseStats? target)
    {
        _sinceLook += GameTime.Delta;
        _sinceMet += GameTime.Delta;
        _sinceStuck += GameTime.Delta;
        _sinceTurned += GameTime.Delta;
        _sinceStep += GameTime.Delta;
        _sinceHeap = _abilitySet.AbilityInProgress() ? 0 : _sinceHeap + GameTime.Delta; // after each blow it tries again
        TurnCorner();
        if (target == null || _abilitySet.ActionList.Count == 0) return target;
        if (_instead is { IsDead: false } && _sinceTurned < Resolve) target = _instead;
        float distance = Vector3.Distance(Transform.Position, target.Transform.Position);
        bool mayGo = _sinceLook >= _interval && !_abilitySet.AbilityInProgress();
        if (_stagePlace.IsLeftTo(target))
        {
            Leads = Goal != null;
            if (mayGo && distance <= Reach) MakeRoom(target, distance);
            return target;
        }
        if (distance <= Reach) (_met, _sinceMet, Leads) = (target, 0, true);
        bool awaits = distance > Reach + StagePlace.OneStep && target == _met && _sinceMet < _patience;
        if (mayGo && !awaits) LookAround(target, distance);
        return target;
    }

    /// <summary>
    /// Puts somebody who joins a fight on free floor, within reach of its target and where the player sees them all. Some never walk, and
    /// stay there.
    /// </summary>
    public void Join(BaseStats target)
    {
        float ring = MathF.Min(ArmLength * Reach, JoinsWithin);
        _stagePlace.NoteOthers(target, within: ring + Near);
        if (_stagePlace.Find(target, ring, present: null, goesPastOthers: true, out _) is not { } place) return;
        _movement.WarpTo(place);
        Transform.FaceUpright(target.Transform.Position);
    }

    /// <summary>
    /// Has somebody who keeps to a post step out of a heap, but not far. To be called in every frame in which the fighter can act.
    /// </summary>
    /// <returns>Its new place, if it goes to one.</returns>
    public Vector3? LeaveHeap(Vector3 post, BaseStats target)
    {
        _sinceStep += GameTime.Delta;
        if (_sinceStep < Resolve || _abilitySet.AbilityInProgress()) return null;
        _sinceStep = 0;
        _stagePlace.NoteNeighbours(post);
        if (!_stagePlace.IsInHeap() || _stagePlace.FindNear(post, target) is not { } place) return null;
        GoTo(place, isThere: false);
        return place;
    }

    protected override void OnCreated()
    {
        _abilitySet = Object.Get<AbilitySet>()!;
        _movement = Object.Get<CharacterMovement>()!;
        _stagePlace = Object.Get<StagePlace>()!;
    }

    /// <summary>
    /// A great foe steps around the heroes, but not while it winds up or staggers: whoever is in one heap with it goes. So does whoever was
    /// pushed to the edge of the floor.
    /// </summary>
    private void MakeRoom(BaseStats target, float distance)
    {
        _sinceLook = 0;
        _stagePlace.NoteOthers(target, within: distance);
        if (_stagePlace.IsInHeap() || _stagePlace.IsAtEdge()) LookAround(target, distance);
        else StepAside(target);
    }

    private void LookAround(BaseStats target, float distance)
    {
        _sinceLook = 0;
        if (_comesBack && Goal != null && _sinceStep < Insists) return;
        bool reaches = distance <= Reach;
        Leads = reaches || (Reach < LongestArm && distance < Reach + Near);
        if (!Leads) return;
        float ring = ArmLength * Reach;
        if (Reach >= LongestArm)
        {
            float wished = _stagePlace.IsAtEdge() ? distance - Near : distance; // pushed there, it comes back
            ring = MathF.Min(MathF.Max(wished, _stagePlace.RoomBeside(target)), ring);
        }
        bool mayStepBack = ring + StagePlace.FarthestStep <= ArmLength * Reach;
        _stagePlace.NoteOthers(target, within: distance + (mayStepBack ? 2 * Near : Near));
        bool wasInHeap = _isInHeap;
        _isInHeap = _stagePlace.IsInHeap();
        if (!wasInHeap) _sinceHeap = 0;
        var present = FindPresentPlace(target, reaches);
        var place = _stagePlace.Find(target, ring, present, goesPastOthers: _sinceStuck >= Resolve, out bool areTaken, mayStepBack);
        bool isThere = place == present && Goal == null;
        if (place != present) _aside = 0;
        if (place is { } found) GoTo(found, isThere);
        else Wait(target, isCrowded: areTaken);
        if (isThere && reaches) StepAside(target);
    }

    /// <summary>
    /// To one side, and next time back, so that the fight stays where it is. One that has slid away comes back first. Whoever stands
    /// between others steps nearer to the target, or away from it.
    /// </summary>
    private void StepAside(BaseStats target)
    {
        if (Goal != null || _sinceStep < Resolve || _stagePlace.IsInRing) return;
        _stagePlace.NoteOthers(target, within: Reach);
        if (_stagePlace.FindStepBack(target, Reach) is { } back)
        {
            GoTo(back, isThere: false);
            (_aside, _comesBack) = (0, _stagePlace.TakesMiddle);
            return;
        }
        foreach (int side in (ReadOnlySpan<int>)(_aside == 0 ? [1, -1] : [-_aside]))
        {
            if (_stagePlace.FindStep(target, side) is not { } place) continue;
            GoTo(place, isThere: false);
            _aside += side;
            return;
        }
        if (_aside != 0) _aside = 0; // there is no way back, so at the next look it may step to either side
        else if (_stagePlace.FindStepAlong(target, ArmLength * Reach) is { } place) GoTo(place, isThere: false);
    }

    /// <summary>Where it stands or goes, if it can strike from there.</summary>
    private Vector3? FindPresentPlace(BaseStats target, bool reaches)
    {
        var goal = Goal;
        if (goal != null && Vector3.Distance(Transform.Position, _lastSeen) < LeastStep) (_sinceStuck, goal) = (0, null);
        _lastSeen = Transform.Position;
        if (reaches) return goal ?? Transform.Position;
        return goal is { } place && Vector3.Distance(place, target.Transform.Position) <= Reach && _stagePlace.IsFree(place.ToVector2XZ())
            ? goal : null;
    }

    private void GoTo(Vector3 place, bool isThere)
    {
        (_looksInVain, _comesBack) = (0, false);
        _place = place;
        if (isThere)
        {
            _movement.CancelNavigation();
            return;
        }
        _sinceStep = 0;
        _corner = _stagePlace.FindWayBefore(place);
        _movement.NavigateTo(_corner ?? place, rotateToFaceDirection: false);
    }

    private void TurnCorner()
    {
        if (_corner is not { } corner || _movement.NavigationTarget != corner
            || Vector3.Distance(Transform.Position, corner) > StagePlace.OneStep) return;
        _corner = null;
        _movement.NavigateTo(_place, rotateToFaceDirection: false);
    }

    private void Wait(BaseStats target, bool isCrowded)
    {
        Leads = isCrowded;
        if (!isCrowded) return;
        _looksInVain++;
        _movement.CancelNavigation();
        (_instead, _sinceTurned) = (_stagePlace.FindNearestBut(target, within: _looksInVain > MostLooks ? float.MaxValue : Reach), 0);
    }
}
