using Engine.Objects;
using Talvik.Common.Maths;
using Talvik.Stats;

namespace Talvik.Controllers;

// Somebody who already has a place: where a step or two leads from there.
public sealed partial class StagePlace
{
    /// <summary>Metres between it and its target that let it step along.</summary>
    private const float Elbow = 0.2f;

    /// <summary>Metres between the middle of the floor and that of the fight from which on everybody goes back.</summary>
    private const float Slid = 1;

    /// <summary>The same for a great foe, wherever the others are: they follow it.</summary>
    private const float GreatSlid = 2;

    /// <summary>
    /// Metres from the feet of somebody who lies on the floor to the next body: those with which they stay there, and those that are enough.
    /// </summary>
    private const float LeastToLie = 0.5f, MostToLie = 1.6f;

    /// <summary>A place one step to the side, around the target, if it is about as good as where the fighter stands.</summary>
    /// <param name="side">1 or -1.</param>
    public Vector3? FindStep(BaseStats target, int side)
    {
        var (centre, here) = (target.Transform.Position.ToVector2XZ(), Transform.Position.ToVector2XZ());
        var way = here - centre;
        if (way.Length() < OneStep) return null;
        float distance = MathF.Max(way.Length(), RoomBeside(target) + Elbow); // whoever was pushed against it gets off it
        var place = centre + VectorUtils.UnitVector2(MathF.Atan2(way.Y, way.X) + side * OneStep / distance) * distance;
        return IsWayFree(here, place) && IsAsGood(place, here, centre) ? OnFloor(place) : null;
    }

    /// <summary>A place one step nearer to the target or further off, if it is about as good as where the fighter stands.</summary>
    public Vector3? FindStepAlong(BaseStats target, float reach)
    {
        var (centre, here) = (target.Transform.Position.ToVector2XZ(), Transform.Position.ToVector2XZ());
        var way = here - centre;
        foreach (float step in (ReadOnlySpan<float>)[-OneStep, OneStep])
        {
            float distance = way.Length() + step;
            var place = centre + way.SafeNormalise() * distance;
            if (distance >= RoomBeside(target) + Elbow && distance <= reach && IsWayFree(here, place)
                && IsAsGood(place, here, centre)) return OnFloor(place);
        }
        return null;
    }

    /// <summary>
    /// A step towards the middle of the floor, if the whole fight has slid away from it. Once everybody has made it, all stand as before.
    /// </summary>
    public Vector3? FindStepBack(BaseStats target, float reach)
    {
        var (centre, here) = (target.Transform.Position.ToVector2XZ(), Transform.Position.ToVector2XZ());
        if (TakesMiddle) return StepToMiddle(GreatSlid, from: here) is { } alone && MayPushIn(alone, here, centre) ? OnFloor(alone) : null;
        var (low, high) = (here, here);
        foreach (var other in _others) (low, high) = (Vector2.Min(low, other.Place), Vector2.Max(high, other.Place));
        return StepToMiddle(Slid, from: (low + high) / 2) is { } place && Vector2.Distance(place, centre) <= reach + OneStep
            && IsAsGood(place, here, centre)
            ? OnFloor(place) : null;
    }

    /// <summary>The best free place one or two steps from a post, and no nearer to the target, if it is clearly better than here.</summary>
    public Vector3? FindNear(Vector3 post, BaseStats target)
    {
        var (home, centre, here) = (post.ToVector2XZ(), target.Transform.Position.ToVector2XZ(), Transform.Position.ToVector2XZ());
        float least = Fault(here, centre) - LeastGain, nearest = Vector2.Distance(home, centre);
        Vector3? best = null;
        for (int i = 0; i < Places; i++)
        {
            var place = home + VectorUtils.UnitVector2(MathF.Tau * i / (Places / 2)) * (i < Places / 2 ? OneStep : FarthestStep);
            if (Vector2.Distance(place, centre) < nearest || !IsFree(place)) continue;
            float fault = Fault(place, centre, least) + Effort * Vector2.Distance(place, here);
            if (fault >= least || !CanStand(place)) continue;
            (least, best) = (fault, OnFloor(place));
        }
        return best;
    }

    /// <summary>Where a fallen hero lies best: here, unless somebody stands in them or is about to. Then it is free floor near by.</summary>
    public Vector3 FindRest()
    {
        NoteNeighbours(Transform.Position);
        var here = Transform.Position.ToVector2XZ();
        var (best, most) = (here, FreeToLie(here));
        if (most > LeastToLie) return Transform.Position;
        for (int i = 0; i < 2 * Places; i++)
        {
            var place = here + VectorUtils.UnitVector2(MathF.Tau * i / Places) * (i < Places ? FarthestStep : 2 * FarthestStep);
            float value = FreeToLie(place) - StandingApart(place) - Effort * Vector2.Distance(place, here);
            if (value > most && IsFloor(place)) (best, most) = (place, value);
        }
        return OnFloor(best);
    }

    /// <summary>Metres from there to the nearest of the others, as far as they matter.</summary>
    private float FreeToLie(Vector2 place)
    {
        float free = MostToLie;
        foreach (var other in _others) free = MathF.Min(free, Vector2.Distance(place, other.Place) - other.Radius);
        foreach (var fallen in _fallenHeroes)
            if (fallen != Transform.Position.ToVector2XZ()) free = MathF.Min(free, Vector2.Distance(place, fallen));
        return free;
    }

    /// <summary>One step of its own, the way that leads from there to the middle of the floor. None if that is near.</summary>
    private Vector2? StepToMiddle(float near, Vector2 from)
    {
        var way = Home - from;
        return way.Length() < near ? null : Transform.Position.ToVector2XZ() + way.SafeNormalise() * MathF.Min(way.Length(), FarthestStep);
    }

    /// <summary>
    /// Whether it could as well stand there as here. Towards the middle of the floor a step may be a little worse: nobody is to stand rooted.
    /// </summary>
    private bool IsAsGood(Vector2 place, Vector2 here, Vector2 target) =>
        IsFree(place) && IsHardlyWorse(place, here, target, StandingApart(place) < StandingApart(here) ? 2 * LeastGain : LeastGain);

    /// <summary>
    /// Whether somebody great can go there from here, even if others have to make room. It is not to hide one more of them, though.
    /// </summary>
    private bool MayPushIn(Vector2 place, Vector2 here, Vector2 target) => IsHardlyWorse(place, here, target, Column / 2);

    private bool IsHardlyWorse(Vector2 place, Vector2 here, Vector2 target, float by) =>
        Fault(place, target) < Fault(here, target) + by && CanStand(place);
}
