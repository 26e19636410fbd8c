using Engine.Cameras;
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
/// Knows the places around somebody from which a fighter can strike, and which of them is best in the player's picture: where it shows
/// its face, hides no hero and stands in nobody's way.
/// </summary>
public sealed class StagePlace : Behaviour
{
    private const int Places = 16;

    // What is wrong with a place, in hidden heroes. Who shows its back, or stands on the other party's side, counts up to so much.
    // Who touches somebody is crowded; it counts twice when their bodies overlap.
    private const float Back = 1, WrongSide = 0.8f, Crowded = 0.5f, InProps = 1;

    /// <summary>The same for each metre that lies behind the party: by the back wall fighters are small in the picture.</summary>
    private const float Depth = 0.25f;

    /// <summary>The same for each metre of the way, and what a step must make better to be worth it.</summary>
    private const float Effort = 0.05f, LeastGain = 0.25f;

    /// <summary>Metres of floor between two bodies from which on they don't look crowded.</summary>
    private const float Gap = 0.5f;

    /// <summary>Bodies that stand side by side may overlap by a twentieth.</summary>
    private const float Beside = 0.95f;

    /// <summary>Metres of floor that a metre of a body hides from the player, at the upper edge of the picture.</summary>
    private const float Shade = 1.7f;

    private const float HeroHeight = 1.6f;

    /// <summary>Walkers up to this radius stand clear of props wherever there is floor.</summary>
    private const float SmallRadius = 0.7f;

    [Inject] private readonly CameraSteps _cameras = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private readonly List<Other> _others = [];
    private BaseStats _stats = null!;
    private AbilitySet _abilitySet = null!;
    private CharacterMovement _movement = null!;
    private bool _isHero;

    /// <summary>Others make room for it.</summary>
    private bool IsGreat => _movement.Radius > SmallRadius;

    /// <summary>Notes all heroes, and the foes that could be in the way: each place is compared with them.</summary>
    /// <param name="within">Of the target, in metres.</param>
    public void NoteOthers(BaseStats target, float within)
    {
        _others.Clear();
        foreach (var hero in _characterService.SpawnedCharacters)
            if (!hero.Stats.IsDead && hero.Stats != _stats)
                _others.Add(new Other(hero.Stats, hero.Transform.Position.ToVector2XZ(), hero.Movement.Radius, IsHero: true));
        float reach = within + 2 * _movement.Radius;
        foreach (var foe in _combatService.ActiveEnemies)
        {
            var place = foe.Transform.Position;
            if (foe == _stats || Vector3.DistanceSquared(place, target.Transform.Position) > reach * reach) continue;
            _others.Add(new Other(foe, (foe.Object.Get<Footwork>()?.Goal ?? place).ToVector2XZ(), RadiusOf(foe), IsHero: false));
        }
    }

    /// <summary>Heroes leave the stage to a great foe that can walk: it steps around them.</summary>
    public bool IsLeftTo(BaseStats target) => _isHero && RadiusOf(target) > SmallRadius && target.GetStatValue(Stat.MoveSpeed) > 0;

    /// <summary>How near it can stand to somebody.</summary>
    public float RoomBeside(BaseStats other) => _movement.Radius + RadiusOf(other);

    /// <summary>The best free place at this distance from the target. The present one is kept until another is clearly better.</summary>
    /// <param name="goesPastOthers">Otherwise it looks only for places to which the way is free.</param>
    /// <param name="areTaken">Others have some of the places, or stand before them.</param>
    public Vector3? Find(BaseStats target, float distance, Vector3? present, bool goesPastOthers, out bool areTaken)
    {
        var ahead = (_cameras.Main?.View.Forward ?? Vector3.UnitZ).ToVector2XZ().SafeNormalise();
        var (centre, here) = (target.Transform.Position.ToVector2XZ(), Transform.Position.ToVector2XZ());
        float least = float.MaxValue;
        if (present?.ToVector2XZ() is { } kept) least = Fault(kept, centre, ahead) + (HasRoom(kept) ? 0 : InProps) - LeastGain;
        var best = present;
        areTaken = false;
        float nearest = MathF.Atan2(here.Y - centre.Y, here.X - centre.X);
        for (int i = 0; i < Places && least > 0; i++)
        {
            var place = centre + VectorUtils.UnitVector2(nearest + MathF.Tau * i / Places) * distance;
            if (!IsGreat && (!IsFree(place) || !(goesPastOthers || IsWayFree(here, place))))
            {
                areTaken |= IsFloor(place);
                continue;
            }
            float fault = Fault(place, centre, ahead) + Effort * Vector2.Distance(place, here);
            if (fault >= least || !CanStand(place)) continue;
            (least, best) = (fault, place.ToVector3XZ() with { Y = Transform.Position.Y });
        }
        return best;
    }

    /// <summary>Whether nobody else stands there, or is on the way there.</summary>
    public bool IsFree(Vector2 place)
    {
        foreach (var other in _others)
            if (Vector2.Distance(place, other.Place) < Beside * (other.Radius + _movement.Radius)) return false;
        return true;
    }

    /// <summary>The nearest of the others whom it could strike, were they in reach.</summary>
    public BaseStats? FindNearestBut(BaseStats target, float within)
    {
        BaseStats? nearest = null;
        var module = _abilitySet.ActionList[0].TargetModule;
        foreach (var other in _others)
        {
            float distance = Vector3.Distance(Transform.Position, other.Who.Transform.Position);
            if (other.Who != target && distance <= within && module.IsValidTarget(other.Who, checkDistance: false, includeDead: false))
                (nearest, within) = (other.Who, distance);
        }
        return nearest;
    }

    protected override void OnCreated()
    {
        _stats = Object.Get<BaseStats>()!;
        _abilitySet = Object.Get<AbilitySet>()!;
        _movement = Object.Get<CharacterMovement>()!;
        _isHero = Object.Get<Character>() != null;
    }

    private static float RadiusOf(BaseStats who) => who.Object.Get<CharacterMovement>()!.Radius;

    /// <summary>Metres of floor behind somebody on which they hide most of a hero.</summary>
    private static float ShadeOf(BaseStats who) => Shade * (who.HealthBarPosition.Position.Y - who.Transform.Position.Y - HeroHeight / 2);

    /// <param name="ahead">Where the player looks, on the floor.</param>
    private float Fault(Vector2 place, Vector2 target, Vector2 ahead)
    {
        var facing = (target - place).SafeNormalise();
        float fault = Back * MathF.Max(0, Vector2.Dot(facing, ahead))
            + WrongSide * MathF.Max(0, (ahead.Y * facing.X - ahead.X * facing.Y) * (_isHero ? -1 : 1))
            + Depth * MathF.Max(0, Vector2.Dot(place - _partyService.PartyTransform.Position.ToVector2XZ(), ahead));
        float shade = ShadeOf(_stats);
        foreach (var other in _others)
        {
            var way = other.Place - place;
            float behind = Vector2.Dot(way, ahead), aside = (way - behind * ahead).Length();
            if (other.IsHero && behind > 0 && behind < shade && aside < _movement.Radius) fault++;
            else if (_isHero && other.Radius > SmallRadius && behind < 0 && -behind < ShadeOf(other.Who) && aside < other.Radius) fault++;
            else fault += Crowded * Math.Clamp(1 - (way.Length() - other.Radius - _movement.Radius) / Gap, 0, IsGreat ? 1 : 2);
        }
        return fault;
    }

    /// <summary>Whether nobody stands between the two places.</summary>
    private bool IsWayFree(Vector2 from, Vector2 to)
    {
        var way = to - from;
        foreach (var other in _others)
        {
            float share = Vector2.Dot(other.Place - from, way) / way.LengthSquared();
            var passing = from + MathF.Min(share, 1) * way;
            if (share > 0 && Vector2.Distance(other.Place, passing) < Beside * (other.Radius + _movement.Radius)) return false;
        }
        return true;
    }

    private bool CanStand(Vector2 place)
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
            if (!IsFloor(place + VectorUtils.UnitVector2(MathF.Tau * i / Places) * reach)) return false;
        return true;
    }

    private bool IsFloor(Vector2 place) =>
        GameLoop.Current.Crowd.Floor.TryNearest(place.ToVector3XZ() with { Y = Transform.Position.Y }, 0.05f, out _);

    /// <param name="Place">Where they stand. For a foe that is on its way, where it will stand.</param>
    private readonly record struct Other(BaseStats Who, Vector2 Place, float Radius, bool IsHero);
}
