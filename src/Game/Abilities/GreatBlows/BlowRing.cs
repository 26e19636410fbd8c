using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Talvik.Allegiance;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// A place on the floor where an ability comes down, and whom it hits there. What players see is what happens: whoever is marked when the ring is
/// full is hit, and nobody else. The sign that lies there only draws that.
/// </summary>
public sealed class BlowRing : Behaviour
{
    /// <summary>
    /// Seconds that players need to see something and press. Whoever comes into a ring later than that is not hit, and nothing asks for a card so
    /// late. Nor is whoever comes while a blow lands several times: no card stops it any more.
    /// </summary>
    public const float Notice = 0.7f;

    /// <summary>Metres outside the edge at which somebody still has their toes on it.</summary>
    private const float Toes = 0.1f;

    [Inject] private readonly CharacterService _characterService = null!;

    /// <summary>When each hero who stands in it came there, in seconds of the game's clock.</summary>
    private readonly Dictionary<BaseStats, double> _arrivals = [];

    private readonly List<BaseStats> _marked = [];

    /// <summary>Whose latest cast comes down here.</summary>
    public Ability? Ability => Clock?.Ability;

    /// <summary>The blow has come down, or never will. Then those are marked whom it has hit.</summary>
    public bool IsOver { get; private set; }

    public bool MarksAnybody => _marked.Count > 0;

    /// <summary>Also for the sign that lies here: what is seen is what happens.</summary>
    internal LandingClock? Clock { get; private set; }

    /// <summary>Until the blow comes down here. Below zero it has.</summary>
    internal double SecondsLeft => Clock?.SecondsLeft ?? 0;

    /// <summary>Whether this ability hits all who stand in a certain place. Others choose whom they hit, wherever they stand.</summary>
    internal static bool HitsAllInside(Ability ability) =>
        ability.OnCastModules.Exists(static module => module is AbilityVisualEffectModule { Effect: AbilityVisualEffectTrigger });

    /// <summary>Whether players see on the floor where this ability will come down.</summary>
    internal static bool IsDrawnFor(Ability ability) =>
        ability.OnChannelModules.Exists(static module => module is AbilityVisualEffectModule { Effect: AbilityCircularTelegraph });

    public bool Marks(BaseStats hero) => _marked.Contains(hero);

    /// <summary>
    /// Whether somebody who goes there crosses the edge. The player was told whom to save, so nobody walks out of it, nor into it. It goes along
    /// with whom it is after. Where one blow has several, whoever stands in one stays there: on the way they could come into the next.
    /// </summary>
    public bool IsCrossedBy(BaseStats hero, Vector3 place) => !IsOver && Ability is { } blow && HitsAllInside(blow)
        && ((blow.Rings.Count > 1 && Marks(hero))
            || (!(blow.TargetModule.FollowsTarget && blow.AimedAt == hero) && Covers(blow, place) != Marks(hero)));

    /// <summary>Whom the blow would hit if it came down now: all who are marked, or whom it has chosen.</summary>
    public IReadOnlyList<BaseStats> FindStruck() =>
        Ability is not { } blow || IsOver ? [] : HitsAllInside(blow) ? _marked : blow.FindTargets();

    /// <summary>
    /// From now on it belongs to the present cast of this ability. Whoever stands there already is marked, however soon it is full.
    /// </summary>
    /// <param name="place">Where it lies, if not where it was made.</param>
    internal void Begin(Ability blow, Vector3? place)
    {
        Clock = new LandingClock(blow);
        if (place is { } there) Transform.Position = there;
        blow.Rings.Add(this);
        MarkHeroes(blow, isNew: true);
    }

    protected override void OnFrame()
    {
        if (Clock is not { Ability: var blow } clock || IsOver) return;
        if (blow is { Phase: AbilityPhase.Casting, TargetModule: { FollowsTarget: true } aim }) Transform.Position = aim.TargetPosition;
        IsOver = clock.HasEnded || (blow.CastType == AbilityCastType.Self && blow.AbilitySource.Stats is null or { IsDead: true });
        if (!IsOver) MarkHeroes(blow, isNew: false);
    }

    private void MarkHeroes(Ability blow, bool isNew)
    {
        if (!HitsAllInside(blow)) return;
        foreach (var character in _characterService.SpawnedCharacters)
        {
            var hero = character.Stats;
            if (!Covers(blow, hero))
            {
                _arrivals.Remove(hero);
                _marked.Remove(hero);
                continue;
            }
            _arrivals.TryAdd(hero, GameTime.Seconds);
            bool isSeen = blow.Phase == AbilityPhase.Casting && GameTime.Seconds + SecondsLeft - _arrivals[hero] >= Notice;
            if ((isNew || isSeen) && !Marks(hero)) _marked.Add(hero);
        }
    }

    private bool Covers(Ability blow, BaseStats hero)
    {
        if (GreatBlows.IsAfterOne(blow) && hero != blow.AimedAt) return false; // players are told whom to save
        return !hero.IsDead && blow.TargetModule.TargetAttitudeMatchesType(hero, Attitudes.Friendly)
            && blow.TargetModule.TargetLayerMatches(hero) && Covers(blow, hero.Transform.Position);
    }

    private bool Covers(Ability blow, Vector3 place)
    {
        var way = (place - Transform.Position) with { Y = 0 };
        way *= MathF.Max(0, 1 - Toes / MathF.Max(way.Length(), Toes));
        return blow.TargetShape.ContainsPoint(Vector3.Transform(way, Quaternion.Conjugate(Transform.Rotation)));
    }
}
