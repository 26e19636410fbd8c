using Talvik.Common.Maths;

namespace Talvik.Controllers;

// What is wrong with a place. It is counted in heaps of two bodies: a back that is shown, the other party's side and a prop in one's body
// count as one each.
public sealed partial class StagePlace
{
    /// <summary>Metres ahead of the party's place to the middle of the floor, around which the fight is to stay.</summary>
    private const float ToMiddle = 0.9f;

    /// <summary>Metres beyond that middle at which a great foe is at home.</summary>
    private const float Beyond = 1;

    /// <summary>
    /// Metres off that middle, to the party's side and as it looks, that count as one: further out stand props, or the picture ends.
    /// </summary>
    private static readonly Vector2 Far = new(2.8f, 4.6f);

    /// <summary>The same around a great foe, and for itself: it is tall and takes room, and the picture would have to widen.</summary>
    private static readonly Vector2 FarBesideGreat = new(2.4f, 4.6f);

    /// <summary>How much more it counts for whoever takes the middle, squared.</summary>
    private const float GreatApart = 4;

    /// <summary>What a great back counts, for itself and for the hero whom it turns to: behind it the player sees nothing else.</summary>
    private const float GreatBack = 1.5f;

    /// <summary>What it counts to stand behind a small target, which shows its back as it turns there.</summary>
    private const float TurnsTarget = 0.5f;

    /// <summary>A great body that is nearer to another than this share of their room stands on it.</summary>
    private const float OnTop = 0.8f;

    /// <summary>Metres of floor that a metre of a body hides from the player, at the upper edge of the picture.</summary>
    private const float Shade = 1.7f;

    /// <summary>
    /// How far from each other two fighters don't crowd the player's picture: side by side, and one behind the other, where a step is seen
    /// as half of one and a bar stands over each head. In the room that both need to stand side by side.
    /// </summary>
    private static readonly Vector2 UsuallyApart = new(2.2f, 3.6f);

    /// <summary>
    /// The same for heroes around a great foe, where there is room: all look at it, and each is to have floor around them.
    /// </summary>
    private static readonly Vector2 ApartBesideGreat = new(2.4f, 4.6f);

    /// <summary>
    /// How much it counts for a hero to stand before somebody great, who is seen over every head. Elsewhere they would hide each other.
    /// </summary>
    private const float BeforeGreat = 0.4f;

    /// <summary>
    /// What it counts for a hero to stand straight before a foe whom the player looks at: to its left and right it is seen from head to
    /// foot. How far aside that ends, in the room that both need to stand side by side.
    /// </summary>
    private const float StraightBefore = 3, Aside = 0.6f;

    /// <summary>Metres from the feet of somebody who lies on the floor from which on nobody stands in them.</summary>
    private const float Lying = 1.4f;

    /// <summary>The share of a column from which on somebody steps out of it, even if the stage is left to a great foe.</summary>
    private const float LeastShare = 0.25f;

    /// <summary>
    /// What it counts to hide somebody altogether. Small ones rather put up with all else, great ones mind their own face as much.
    /// </summary>
    private float Column => IsGreat ? 2 : 6;

    /// <summary>The middle of the floor, or the place beyond it from which a great foe looks at the player over all heroes.</summary>
    private Vector2 Home
    {
        get
        {
            var party = _partyService.PartyTransform;
            var middle = (party.Position + Vector3.Transform(ToMiddle * Vector3.UnitZ, party.Rotation)).ToVector2XZ();
            return TakesMiddle ? middle + Beyond * LookTo(middle) : middle;
        }
    }

    /// <summary>Whether the player sees its body as one with a prop, or with one of the others who were noted last.</summary>
    public bool IsInHeap()
    {
        var here = Transform.Position.ToVector2XZ();
        var ahead = LookTo(here);
        if (!HasRoom(here) || IsTaken(here, Pushed) || StandingInFallen(here) > LeastShare * Column) return true;
        foreach (var other in _others)
        {
            var way = other.Place - here;
            if (IsHeap(way, other, ahead) || ClosenessTo(way, other, ahead) > LeastShare * Column) return true;
        }
        return false;
    }

    /// <summary>Whether it stands so far off the middle of the floor that the fight would follow it there.</summary>
    public bool IsAtEdge() => StandingApart(Transform.Position.ToVector2XZ()) > 1;

    /// <param name="least">The fault of a better place. Once this one has as much, it is counted no further.</param>
    private float Fault(Vector2 place, Vector2 target, float least = float.PositiveInfinity)
    {
        var ahead = LookTo(place);
        var facing = (target - place).SafeNormalise();
        float away = Vector2.Dot(facing, ahead);
        float fault = (IsGreat ? GreatBack : 1) * MathF.Max(0, away) + (_spreads ? GreatBack : TurnsTarget) * MathF.Max(0, -away)
            + MathF.Max(0, (ahead.Y * facing.X - ahead.X * facing.Y) * (_isHero ? -1 : 1))
            + StandingApart(place)
            + StandingInFallen(place);
        foreach (var other in _others)
        {
            if (fault >= least) break;
            var way = other.Place - place;
            // Closeness counts in a heap too, so that each step aside is already better: the way out may be long, and others stand there.
            fault += ClosenessTo(way, other, ahead);
            if (IsHeap(way, other, ahead)) fault += other.IsGreat || other.Asks ? Column : 1;
        }
        return fault;
    }

    /// <summary>What it counts to lead the fight away from the middle of the floor. Near it, every place is as good.</summary>
    private float StandingApart(Vector2 place)
    {
        var way = Vector3.Transform((place - Home).ToVector3XZ(), Quaternion.Conjugate(_partyService.PartyTransform.Rotation));
        var far = _spreads || IsGreat ? FarBesideGreat : Far;
        float off = (new Vector2(way.X, way.Z) / far).LengthSquared() * (TakesMiddle ? GreatApart : 1);
        return off * off;
    }

    /// <summary>Whether one of the two is great and stands on the other, or hides it.</summary>
    /// <param name="way">To the other.</param>
    private bool IsHeap(Vector2 way, Other other, Vector2 ahead)
    {
        if ((IsGreat || other.IsGreat) && way.Length() < OnTop * (other.Radius + _movement.Radius)) return true;
        float behind = Vector2.Dot(way, ahead), aside = (way - behind * ahead).Length();
        return behind > 0
            ? (other.IsHero || IsGreat) && behind < ShadeOf(_height, other.Height)
                && aside < _movement.Radius + (IsGreat ? other.Radius / 2 : 0)
            : !IsGreat && other.IsGreat && -behind < ShadeOf(other.Height, _height) && aside < other.Radius + _movement.Radius / 2;
    }

    /// <summary>What it counts that two bodies are near each other in the player's picture.</summary>
    /// <param name="way">To the other.</param>
    private float ClosenessTo(Vector2 way, Other other, Vector2 ahead)
    {
        float room = other.Radius + _movement.Radius;
        float behind = Vector2.Dot(way, ahead), aside = ahead.Y * way.X - ahead.X * way.Y;
        float near = 1 - (new Vector2(aside, behind) / (_spreads ? ApartBesideGreat : UsuallyApart)).Length() / room;
        if (near <= 0) return 0;
        float before = _isHero && behind > 0 && (other.IsGreat || (other.Asks && !other.IsHero))
            ? StraightBefore * MathF.Max(0, 1 - MathF.Abs(aside) / (Aside * room)) : 0;
        float weight = behind <= 0 ? _isSummon || (other.Asks && !other.IsGreat) ? 2 : 1
            : _isHero && other.IsGreat ? BeforeGreat : other.Asks ? 2 : 1;
        return near * (weight * Column * near + before);
    }

    /// <summary>What it counts to stand in heroes who lie on the floor. Who keeps off them does not fall on them either.</summary>
    private float StandingInFallen(Vector2 place)
    {
        float fault = 0;
        foreach (var fallen in _fallenHeroes) fault += Column * MathF.Max(0, 1 - Vector2.Distance(place, fallen) / Lying);
        return fault;
    }

    /// <summary>Metres of floor behind somebody of one height on which they hide a third of somebody of another.</summary>
    private static float ShadeOf(float height, float hidden) => Shade * (height - hidden / 3);
}
