using Talvik.Common.Maths;

namespace Talvik.Controllers;

// What is wrong with a place. It is counted in heaps of two bodies: a back that is shown, the other party's side and a prop in one's body count as
// one each.
public sealed partial class StagePlace
{
    /// <summary>What it counts to touch somebody, and twice that if their bodies overlap.</summary>
    private const float Crowded = 0.5f;

    /// <summary>Metres ahead of the party's place to the middle of the floor, where the fight is to stay.</summary>
    private const float ToMiddle = 1.5f;

    /// <summary>
    /// Metres off that middle, as the party looks and to its side, that count as one: further out stand props, or the picture ends.
    /// </summary>
    private const float FarAhead = 5, FarAside = 3;

    /// <summary>What a great back counts: behind it the player sees nothing else.</summary>
    private const float GreatBack = 1.5f;

    /// <summary>What it counts to stand behind the target, which shows its back as it turns there. Great bodies are to be behind small ones.</summary>
    private const float TurnsTarget = 0.5f;

    /// <summary>Metres of floor between two bodies from which on they don't look crowded.</summary>
    private const float Gap = 0.5f;

    /// <summary>A great body that is nearer to another than this share of their room stands on it.</summary>
    private const float OnTop = 0.8f;

    /// <summary>Metres of floor that a metre of a body hides from the player, at the upper edge of the picture.</summary>
    private const float Shade = 1.7f;

    /// <summary>How far to the side small bodies look apart, as a share of their height, and what it counts to hide one altogether.</summary>
    private const float Width = 0.9f, Column = 2;

    /// <summary>Metres from the feet of somebody who lies on the floor from which on nobody stands in them.</summary>
    private const float Lying = 1.4f;

    /// <summary>The share of a column from which on somebody steps out of it, even if the stage is left to a great foe.</summary>
    private const float LeastColumn = 0.5f;

    /// <summary>Whether the player sees its body as one with a prop, or with one of the others who were noted last.</summary>
    public bool IsInHeap()
    {
        var (ahead, here) = (LooksAhead, Transform.Position.ToVector2XZ());
        if (!HasRoom(here) || StandingInFallen(here) > LeastColumn) return true;
        foreach (var other in _others)
        {
            var way = other.Place - here;
            if (IsHeap(way, other, ahead) || ColumnWith(way, other, ahead) > LeastColumn) return true;
        }
        return false;
    }

    /// <summary>Whether it stands so far off the middle of the floor that the fight would follow it there.</summary>
    public bool IsAtEdge() => StandingApart(Transform.Position.ToVector2XZ()) > 1;

    /// <param name="ahead">Where the player looks, on the floor.</param>
    /// <param name="least">The fault of a better place. Once this one has as much, it is counted no further.</param>
    private float Fault(Vector2 place, Vector2 target, Vector2 ahead, float least = float.PositiveInfinity)
    {
        var facing = (target - place).SafeNormalise();
        float away = Vector2.Dot(facing, ahead);
        float fault = (IsGreat ? GreatBack : 1) * MathF.Max(0, away) + (IsGreat ? 0 : TurnsTarget) * MathF.Max(0, -away)
            + MathF.Max(0, (ahead.Y * facing.X - ahead.X * facing.Y) * (_isHero ? -1 : 1))
            + StandingApart(place)
            + StandingInFallen(place);
        foreach (var other in _others)
        {
            if (fault >= least) break;
            var way = other.Place - place;
            if (IsHeap(way, other, ahead)) fault += other.IsGreat || other.Asks ? Column : 1;
            else
                fault += ColumnWith(way, other, ahead)
                    + Crowded * Math.Clamp(1 - (way.Length() - other.Radius - _movement.Radius) / Gap, 0, IsGreat ? 1 : 2);
        }
        return fault;
    }

    /// <summary>What it counts to lead the fight away from the middle of the floor. Near it, every place is as good.</summary>
    private float StandingApart(Vector2 place)
    {
        var party = _partyService.PartyTransform;
        var way = Vector3.Transform(place.ToVector3XZ() - party.Position, Quaternion.Conjugate(party.Rotation));
        float ahead = (way.Z - ToMiddle) / FarAhead, aside = way.X / FarAside;
        return ahead * ahead + aside * aside;
    }

    /// <summary>Whether one of the two is great and stands on the other, or hides it.</summary>
    /// <param name="way">To the other.</param>
    private bool IsHeap(Vector2 way, Other other, Vector2 ahead)
    {
        if ((IsGreat || other.IsGreat) && way.Length() < OnTop * (other.Radius + _movement.Radius)) return true;
        float behind = Vector2.Dot(way, ahead), aside = (way - behind * ahead).Length();
        return behind > 0
            ? (other.IsHero || IsGreat) && behind < ShadeOf(_height, other.Height) && aside < _movement.Radius + (IsGreat ? other.Radius / 2 : 0)
            : !IsGreat && other.IsGreat && -behind < ShadeOf(other.Height, _height) && aside < other.Radius + _movement.Radius / 2;
    }

    /// <summary>What it counts that one of two small bodies stands before the other.</summary>
    /// <param name="way">To the other.</param>
    private float ColumnWith(Vector2 way, Other other, Vector2 ahead)
    {
        if (IsGreat || other.IsGreat) return 0;
        float behind = Vector2.Dot(way, ahead), aside = MathF.Abs(ahead.Y * way.X - ahead.X * way.Y);
        float shade = Shade * (behind > 0 ? _height : other.Height);
        return ((behind > 0 ? other.Asks : _isSummon) ? 2 : 1) * Column
            * MathF.Max(0, 1 - MathF.Abs(behind) / shade) * MathF.Max(0, 1 - aside / (Width * (_height + other.Height) / 2));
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
