using Engine.Cameras;
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Common.Maths;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Controllers;

/// <summary>
/// Lets a foe that has reached its target step around it between its blows, as actors do: to where it shows its face, hides no hero
/// and stands in nobody's way. Where it walks to reach its target does not change.
/// </summary>
public sealed class StagePlace : Behaviour
{
    private const int Places = 16;

    // What is wrong with a place, in hidden heroes. A foe that shows its back, or stands on the heroes' side, counts up to so much.
    private const float Back = 1, HeroesSide = 0.8f, Crowded = 0.5f, InProps = 1;

    /// <summary>The same for each metre that lies behind the party: by the back wall fighters are small in the picture.</summary>
    private const float Depth = 0.25f;

    /// <summary>The same for each metre of the way, and what a step must make better to be worth it.</summary>
    private const float Effort = 0.05f, LeastGain = 0.25f;

    /// <summary>Metres of floor that a metre of a body hides from the player, at the upper edge of the picture.</summary>
    private const float Shade = 1.7f;

    private const float HeroHeight = 1.6f;

    /// <summary>Walkers up to this radius stand clear of props wherever there is floor.</summary>
    private const float SmallRadius = 0.7f;

    /// <summary>The share of its reach at which a foe likes to stand, so that a small push does not send it on its way again.</summary>
    private const float ArmLength = 0.95f;

    /// <summary>Seconds from one look around to the next.</summary>
    [Authored] private float _interval = 0.4f;

    [Inject] private readonly CameraSteps _cameras = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private readonly List<Vector2> _foes = [];
    private readonly List<(Vector2 Place, float Radius)> _heroes = [];
    private BaseStats _stats = null!;
    private TargetTracker _targetTracker = null!;
    private AbilitySet _abilitySet = null!;
    private CharacterMovement _movement = null!;
    private Vector3 _place;
    private float _sinceLook;

    protected override void OnCreated()
    {
        _stats = Object.Get<BaseStats>()!;
        _targetTracker = Object.Get<TargetTracker>()!;
        _abilitySet = Object.Get<AbilitySet>()!;
        _movement = Object.Get<CharacterMovement>()!;
    }

    protected override void OnFrame()
    {
        _sinceLook += GameTime.Delta;
        if (_sinceLook < _interval || _stats.IsIncapacitated || _abilitySet.AbilityInProgress()
            || _targetTracker.Target is not { } target) return;
        float reach = _abilitySet.ActionList[0].MaxRange;
        float distance = Vector3.Distance(Transform.Position, target.Transform.Position);
        if (distance > reach) return;
        _sinceLook = 0;
        if (FindPlace(target, MathF.Min(distance, ArmLength * reach)) is not { } place) return;
        _place = place;
        _movement.NavigateTo(place, rotateToFaceDirection: false);
    }

    /// <summary>The best place at this distance from the target. One that was taken is kept until another is clearly better.</summary>
    private Vector3? FindPlace(BaseStats target, float distance)
    {
        var ahead = (_cameras.Main?.View.Forward ?? Vector3.UnitZ).ToVector2XZ().SafeNormalise();
        var (centre, here) = (target.Transform.Position.ToVector2XZ(), Transform.Position.ToVector2XZ());
        bool stays = _movement.NavigationTarget is not { } goal || goal == _place;
        var taken = (_movement.NavigationTarget ?? Transform.Position).ToVector2XZ();
        NoteOthers(centre, MathF.Max(distance, Vector2.Distance(taken, centre)) + 2 * _movement.Radius);
        float least = stays ? Fault(taken, centre, ahead) + (HasRoom(taken) ? 0 : InProps) - LeastGain : float.MaxValue;
        Vector3? best = null;
        for (int i = 0; i < Places && least > 0; i++)
        {
            var place = centre + VectorUtils.UnitVector2(MathF.Tau * i / Places) * distance;
            float fault = Fault(place, centre, ahead) + Effort * Vector2.Distance(place, here);
            if (fault >= least || !IsFree(place)) continue;
            (least, best) = (fault, place.ToVector3XZ() with { Y = Transform.Position.Y });
        }
        return best;
    }

    /// <summary>Notes where the heroes are, and the other foes that could be in the way: each place is compared with them.</summary>
    private void NoteOthers(Vector2 centre, float reach)
    {
        _heroes.Clear();
        foreach (var hero in _characterService.SpawnedCharacters)
            if (!hero.Stats.IsDead) _heroes.Add((hero.Transform.Position.ToVector2XZ(), hero.Movement.Radius));
        _foes.Clear();
        foreach (var foe in _combatService.ActiveEnemies)
        {
            var place = foe.Transform.Position.ToVector2XZ();
            if (foe != _stats && Vector2.Distance(place, centre) < reach) _foes.Add(place);
        }
    }

    /// <param name="ahead">Where the player looks, on the floor.</param>
    private float Fault(Vector2 place, Vector2 target, Vector2 ahead)
    {
        var facing = (target - place).SafeNormalise();
        float fault = Back * MathF.Max(0, Vector2.Dot(facing, ahead))
            + HeroesSide * MathF.Max(0, ahead.Y * facing.X - ahead.X * facing.Y) // the left one
            + Depth * MathF.Max(0, Vector2.Dot(place - _partyService.PartyTransform.Position.ToVector2XZ(), ahead));
        float shade = Shade * (_stats.HealthBarPosition.Position.Y - Transform.Position.Y - HeroHeight / 2);
        foreach (var (hero, radius) in _heroes)
        {
            var way = hero - place;
            float behind = Vector2.Dot(way, ahead), aside = (way - behind * ahead).Length();
            if (behind > 0 && behind < shade && aside < _movement.Radius) fault++;
            else if (way.Length() < _movement.Radius + radius) fault += Crowded;
        }
        foreach (var foe in _foes)
            if (Vector2.Distance(foe, place) < 2 * _movement.Radius) fault += Crowded;
        return fault;
    }

    private bool IsFree(Vector2 place)
    {
        if (!HasRoom(place)) return false;
        var path = _movement.GetPathTo(place.ToVector3XZ() with { Y = Transform.Position.Y });
        return path.Corners.Length > 0 && Vector2.Distance(path.Corners[^1].ToVector2XZ(), place) < 0.1f;
    }

    /// <summary>Whether no prop reaches into the body. The floor keeps only small ones clear of props, so that nobody is locked in.</summary>
    private bool HasRoom(Vector2 place)
    {
        float reach = _movement.Radius - SmallRadius;
        for (int i = 0; i < Places && reach > 0; i += 2)
        {
            var edge = place + VectorUtils.UnitVector2(MathF.Tau * i / Places) * reach;
            if (!GameLoop.Current.Crowd.Floor.TryNearest(edge.ToVector3XZ() with { Y = Transform.Position.Y }, 0.05f, out _)) return false;
        }
        return true;
    }
}
