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
/// its face, hides nobody and stands in nobody's way.
/// </summary>
public sealed partial class StagePlace : Behaviour
{
    private const int Places = 16;

    /// <summary>Metres.</summary>
    public const float OneStep = 0.9f;

    /// <summary>How far from its post somebody stands who keeps to it, and how far back others step at once.</summary>
    public const float FarthestStep = 2 * OneStep;

    /// <summary>What a metre of the way counts, beside all that is wrong with the place.</summary>
    private const float Effort = 0.1f;

    /// <summary>
    /// How near to a great body's middle a way has to lead to go around it, how far before that to be sure to do so on the player's side, and how far
    /// from it others turn. In the room that both need to stand side by side.
    /// </summary>
    private const float Through = 0.7f, Before = 0.5f, Clear = 1.2f;

    /// <summary>What a step must make better to be worth it. Even a little keeps faces free.</summary>
    private const float LeastGain = 0.25f;

    /// <summary>Bodies that stand side by side may overlap by a twentieth.</summary>
    private const float Beside = 0.95f;

    /// <summary>
    /// Whoever was pushed nearer than that to another looks for a new place. Others who only lean on each other stay where they are.
    /// </summary>
    private const float Pushed = 0.8f;

    /// <summary>Farther off than so many times the height of the taller one, none of two bodies hides the other.</summary>
    private const float LongestShade = 2;

    /// <summary>Walkers up to this radius stand clear of props wherever there is floor.</summary>
    private const float SmallRadius = 0.7f;

    /// <summary>Metres that the floor keeps clear around its edge, less a little that may touch.</summary>
    private const float ClearEdge = 0.55f;

    [Inject] private readonly CameraSteps _cameras = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private readonly List<Other> _others = [];
    private readonly List<Vector2> _fallenHeroes = [];
    private readonly List<BlowRing> _rings = [];
    private BaseStats _stats = null!;
    private AbilitySet _abilitySet = null!;
    private CharacterMovement _movement = null!;
    private bool _isHero, _isSummon;
    private float _height;

    /// <summary>It stands around a great foe, with the other heroes.</summary>
    private bool _spreads;

    /// <summary>Others make room for it.</summary>
    public bool IsGreat => _movement.Radius > SmallRadius;

    /// <summary>The middle of the floor is its own: heroes follow it wherever it goes, and the player would look at an empty floor.</summary>
    public bool TakesMiddle => IsGreat && EnemyConfig.Of(_stats) is { LeadsFight: true };

    /// <summary>A great blow will hit it there.</summary>
    public bool IsInRing => GreatBlows.IsThreatened(_stats, _combatService);

    /// <summary>Notes all heroes, and the foes that could be in the way: each place is compared with them.</summary>
    /// <param name="within">Of the target, in metres.</param>
    public void NoteOthers(BaseStats target, float within)
    {
        NoteHeroes();
        _spreads = IsLeftTo(target);
        var centre = target.Transform.Position;
        float reach = IsGreat ? float.PositiveInfinity : within + 2 * _movement.Radius;
        foreach (var foe in _combatService.ActiveEnemies)
            if (Vector3.DistanceSquared(foe.Transform.Position, centre) <= reach * reach) Note(foe);
    }

    /// <summary>Notes all heroes, and the foes that could be in a heap with somebody who keeps to this post.</summary>
    public void NoteNeighbours(Vector3 post)
    {
        NoteHeroes();
        _spreads = false;
        float way = MathF.Max(FarthestStep, Vector3.Distance(Transform.Position, post));
        foreach (var foe in _combatService.ActiveEnemies)
            if (Vector3.Distance(foe.Transform.Position, post) <= way + LongestShade * MathF.Max(_height, HeightOf(foe))) Note(foe);
    }

    /// <summary>Heroes leave the stage to a great foe that can walk: it steps around them.</summary>
    public bool IsLeftTo(BaseStats target) => _isHero && RadiusOf(target) > SmallRadius && target.GetStatValue(Stat.MoveSpeed) > 0;

    /// <summary>How near it can stand to somebody.</summary>
    public float RoomBeside(BaseStats other) => _movement.Radius + RadiusOf(other);

    /// <summary>The best free place at this distance from the target. The present one is kept until another is clearly better.</summary>
    /// <param name="goesPastOthers">Otherwise it looks only for places to which the way is free.</param>
    /// <param name="areTaken">Others have some of the places, or stand before them.</param>
    /// <param name="mayStepBack">Places further off are as good.</param>
    public Vector3? Find(BaseStats target, float distance, Vector3? present, bool goesPastOthers, out bool areTaken, bool mayStepBack = false)
    {
        var (centre, here) = (target.Transform.Position.ToVector2XZ(), Transform.Position.ToVector2XZ());
        float least = float.MaxValue;
        if (present?.ToVector2XZ() is { } kept) least = Fault(kept, centre) + (HasRoom(kept) && !IsTaken(kept, Pushed) ? 0 : 1) - LeastGain;
        var best = present;
        areTaken = false;
        float nearest = MathF.Atan2(here.Y - centre.Y, here.X - centre.X);
        for (int i = -2; i < (mayStepBack ? 2 * Places : Places) && least > 0; i++)
        {
            float ring = i < Places ? distance : distance + FarthestStep;
            // From far away the places lie far apart. Often one step to the side is enough.
            float turn = i switch
            {
                -2 => -OneStep / ring,
                -1 => OneStep / ring,
                _ => MathF.Tau * i / Places,
            };
            var place = centre + VectorUtils.UnitVector2(nearest + turn) * ring;
            if (!IsGreat && (!IsFree(place) || !(goesPastOthers || IsWayFree(here, place))))
            {
                areTaken |= IsFloor(place);
                continue;
            }
            float fault = Fault(place, centre, least) + Effort * Vector2.Distance(place, here);
            if (fault >= least || !CanStand(place)) continue;
            (least, best) = (fault, OnFloor(place));
        }
        return best;
    }

    /// <summary>The foe who stands in front of all others in the player's picture.</summary>
    public BaseStats? FindForemostFoe()
    {
        var ahead = LookTo(_partyService.PartyTransform.Position.ToVector2XZ());
        return _combatService.ActiveEnemies.Where(static foe => !foe.IsDead).MinBy(foe => Vector2.Dot(foe.Transform.Position.ToVector2XZ(), ahead));
    }

    /// <summary>Whether nobody else stands there, or is on the way there, and no edge of a great blow's ring lies between.</summary>
    public bool IsFree(Vector2 place)
    {
        foreach (var ring in _rings)
            if (ring.IsCrossedBy(_stats, OnFloor(place))) return false;
        return !IsTaken(place, Beside);
    }

    /// <param name="beside">How near they may be, in the room that both need.</param>
    private bool IsTaken(Vector2 place, float beside)
    {
        foreach (var other in _others)
            if (Touches(other, place, beside)) return true;
        return false;
    }

    private bool Touches(Other other, Vector2 place, float beside) =>
        GameLoop.Current.Crowd.Flatten(other.Place - place).Length() < beside * (other.Radius + _movement.Radius);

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
        _isHero = Object.Get<EnemyController>() == null;
        _isSummon = Object.Get<SummonedEntity>() != null;
    }

    /// <summary>
    /// The way on the floor from the player's eye to that place. At the sides of the picture it slants: whoever stands in it further on is hidden
    /// there.
    /// </summary>
    private Vector2 LookTo(Vector2 place) =>
        _cameras.Main is { } camera ? (place - camera.View.Eye.ToVector2XZ()).SafeNormalise() : Vector2.UnitY;

    private void NoteHeroes()
    {
        _others.Clear();
        _fallenHeroes.Clear();
        _rings.Clear();
        if (_isHero) GreatBlows.NoteRings(_combatService, _rings);
        _height = HeightOf(_stats);
        foreach (var hero in _characterService.SpawnedCharacters)
            if (hero.Stats.IsDead) _fallenHeroes.Add(hero.Transform.Position.ToVector2XZ());
            else if (hero.Stats != _stats)
                _others.Add(new Other(hero.Stats, PlaceOf(hero.Stats), hero.Movement.Radius, HeightOf(hero.Stats), IsHero: true,
                    Asks: hero.Stats.NeedsHelp || GreatBlows.IsThreatened(hero.Stats, _combatService)));
        foreach (var summon in _combatService.Summons)
            if (summon.Stats is { IsDead: false } who && who != _stats)
                _others.Add(new Other(who, PlaceOf(who), RadiusOf(who), HeightOf(who), IsHero: true, Asks: summon.IsOfSquad));
    }

    private void Note(BaseStats foe)
    {
        if (foe == _stats) return;
        _others.Add(new Other(foe, PlaceOf(foe), RadiusOf(foe), HeightOf(foe), IsHero: false,
            Asks: GreatBlows.WindsUp(foe) || GreatBlows.FindOpening(foe) != null || _combatService.ActiveEnemies.Length == 1));
    }

    private static Vector2 PlaceOf(BaseStats who) =>
        (who.ComponentCache.GetCachedComponent<Footwork>()?.Goal ?? who.Transform.Position).ToVector2XZ();

    private static float RadiusOf(BaseStats who) => who.ComponentCache.GetCachedComponent<CharacterMovement>()!.Radius;

    private static float HeightOf(BaseStats who) => who.HealthBarPosition.Position.Y - who.Transform.Position.Y;

    /// <summary>Whether nobody stands between the two places.</summary>
    private bool IsWayFree(Vector2 from, Vector2 to)
    {
        var way = to - from;
        foreach (var other in _others)
        {
            float share = Vector2.Dot(other.Place - from, way) / way.LengthSquared();
            var passing = from + MathF.Min(share, 1) * way;
            if (share > 0 && Touches(other, passing, Beside)) return false;
        }
        return true;
    }

    /// <summary>
    /// Where the way to that place is to pass somebody great, if it leads there: before them. Behind, the player would see nothing of whoever walks.
    /// </summary>
    public Vector3? FindWayBefore(Vector3 place)
    {
        if (IsGreat) return null;
        var from = Transform.Position.ToVector2XZ();
        var way = place.ToVector2XZ() - from;
        foreach (var other in _others)
        {
            if (!other.IsGreat) continue;
            var look = LookTo(other.Place);
            float share = Vector2.Dot(other.Place - from, way) / way.LengthSquared(), room = other.Radius + _movement.Radius;
            var off = from + share * way - other.Place;
            if (share is not (> 0 and < 1) || off.Length() > Through * room || Vector2.Dot(off, look) < -Before * room) continue;
            var right = new Vector2(look.Y, -look.X);
            var before = other.Place + Clear * room * (MathF.Sign(Vector2.Dot(from - other.Place, right)) * right - look).SafeNormalise();
            if (CanStand(before)) return OnFloor(before);
        }
        return null;
    }

    private bool CanStand(Vector2 place)
    {
        if (!HasRoom(place)) return false;
        var path = _movement.GetPathTo(OnFloor(place));
        return path.Corners.Length > 0 && Vector2.Distance(path.Corners[^1].ToVector2XZ(), place) < 0.1f;
    }

    /// <summary>Whether no prop reaches into the body. The floor keeps only small ones clear of props, so that nobody is locked in.</summary>
    private bool HasRoom(Vector2 place)
    {
        if (!IsGreat) return true;
        float reach = _movement.Radius - ClearEdge;
        for (int i = 0; i < Places; i++)
            if (!IsFloor(place + VectorUtils.UnitVector2(MathF.Tau * i / Places) * reach)) return false;
        return true;
    }

    private Vector3 OnFloor(Vector2 place) => place.ToVector3XZ() with { Y = Transform.Position.Y };

    private bool IsFloor(Vector2 place) =>
        GameLoop.Current.Crowd.Floor.TryNearest(OnFloor(place), 0.05f, out _);

    /// <param name="Place">Where they stand. For a foe that is on its way, where it will stand.</param>
    /// <param name="Asks">The player looks for it just now, so nobody is to stand before it.</param>
    private readonly record struct Other(BaseStats Who, Vector2 Place, float Radius, float Height, bool IsHero, bool Asks = false)
    {
        public bool IsGreat => Radius > SmallRadius;
    }
}
