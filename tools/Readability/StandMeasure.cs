using Engine.Cameras;
using Engine.Figures;
using Engine.Navigation;
using Engine.Rendering;
using Fights;
using Talvik.Common.Maths;
using Talvik.Controllers;
using Talvik.Entities;
using Talvik.Presentation.Entities;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Readability;

/// <summary>How fighters stand to the player's eye: who turns away, who is behind whom, and where in the picture they are.</summary>
internal sealed class StandMeasure(FightGame game)
{
    /// <summary>Cosine of the angle from the eye beyond which a face is turned away: 15 degrees past its profile.</summary>
    private const float TurnedAway = -0.26f;

    /// <summary>The share of the picture by which the middle of all fighters and announced blows may lie off its own.</summary>
    private const float Off = 0.1f;

    /// <summary>Metres between the middle of the floor and that of the fight from which on it has slid to one side.</summary>
    private const float Slid = 1.5f;

    /// <summary>The share of a hero within a boss's outline from which on the two are hard to tell apart, even if one is seen through.</summary>
    private const double Heaped = 0.3;

    /// <summary>
    /// How far apart two are, in the room that both take side by side, or one above the other, up to which the player sees no floor between them.
    /// </summary>
    private const float Touching = 1.2f;

    /// <summary>The same, up to which little floor is seen between them, and up to which they seem to stand at one spot.</summary>
    private const float HardlyFree = 1.5f, AtOneSpot = 1.8f;

    /// <summary>The share of an upper half behind somebody else from which on players say that one stands in the other.</summary>
    private const float FaceLost = 1 / 3f;

    /// <summary>Metres by which two may need less room than side by side: more than bodies that touch as one strikes the other.</summary>
    private const float Leaning = 0.55f;

    /// <summary>Bodies fill this share of the box around them.</summary>
    private const float Girth = 0.8f;

    /// <summary>The middle of what the interface leaves free, as a share of the picture.</summary>
    private static readonly Vector2 Middle = new(0.5f, 0.54f);

    private readonly StatusEffect[] _shutIn = [game.Asset<StatusEffect>("statuses/snowed-in"), game.Asset<StatusEffect>("statuses/locked-in")];
    private readonly CameraView _camera = game.Service<CameraSteps>().Main!.View;

    /// <param name="boss">The one whose face matters most.</param>
    public void Count(Tally tally, BaseStats boss)
    {
        var bodies = FindBodies();
        if (!Array.Exists(bodies, body => body.Who == boss)) return;
        tally.BossBacks.Add(ShowsBack(boss));
        Body[] heroes = [.. bodies.Where(static body => body.Who.Object.Get<EnemyController>() == null)];
        tally.SomebodyBehind.Add(Array.Exists(bodies, body => body.Who != boss && !IsShutIn(body.Who, bodies) && body.ShareBehind(bodies) > 0.5));
        var bossBody = Array.Find(bodies, body => body.Who == boss)!;
        tally.HeroesAtOneWithBoss.Add(Array.Exists(heroes, hero => !IsShutIn(hero.Who, bodies) && hero.ShareWithin(bossBody) > Heaped));
        foreach (var hero in heroes.Where(hero => !IsShutIn(hero.Who, bodies)))
            tally.HeroesCrowded.Add(Array.Exists(heroes, other => other != hero && hero.Crowds(other)));
        CountTouching(tally);
        tally.InProps.Add(StandsInProps(boss));
        var view = _camera.Viewport;
        Vector2[] blows = [.. AnnouncedBlows.In(game).SelectMany(static ring => ring)];
        var low = bodies.Select(static body => body.Middle - body.Radius).Concat(blows).Aggregate(Vector2.Min);
        var high = bodies.Select(static body => body.Middle + body.Radius).Concat(blows).Aggregate(Vector2.Max);
        var off = Vector2.Abs(((low + high) / 2 - new Vector2(view.Left, view.Bottom)) / new Vector2(view.Width, view.Height) - Middle);
        tally.Aside.Add(off.X > Off);
        tally.AboveOrBelow.Add(off.Y > Off);
        float crowd = (bodies.Average(static body => body.Middle.X) - view.Left) / view.Width - Middle.X;
        tally.Lopsided.Add(MathF.Abs(crowd) > Off);
    }

    /// <summary>
    /// Only the head of a hero who sits in snow or in a locker is meant to be seen, and what is around them only where the hero is not.
    /// </summary>
    private bool IsShutIn(BaseStats who, Body[] all) => Array.Exists(all, body =>
        Array.Exists(_shutIn, status => body.Who.StatusEffects?.HasStatusEffect(status) == true)
        && Vector3.Distance(body.Who.Transform.Position, who.Transform.Position) < 0.5f);

    /// <summary>
    /// Counts whose body runs into one that stands before it, and whether the whole fight has slid away from the middle of the floor.
    /// </summary>
    public void CountCrowd(Tally tally)
    {
        var bodies = FindBodies();
        foreach (var body in bodies) tally.InHeaps.Add(body.ShareBehind(bodies) > 0.1);
        Vector2[] places = [.. bodies.Select(static body => body.Who.Transform.Position.ToVector2XZ())];
        var floor = game.Loop.Scenes.FindAll<NavigationSurface>()[0];
        tally.Sliding.Add(Vector2.Distance(MiddleOf(places), MiddleOf(floor.Floor[0]) + floor.Transform.Position.ToVector2XZ()) > Slid);

        static Vector2 MiddleOf(Vector2[] places) => (places.Aggregate(Vector2.Min) + places.Aggregate(Vector2.Max)) / 2;
    }

    /// <summary>How much of each fighter, summons included, others stand before. That one sees through them makes it no clearer.</summary>
    public IEnumerable<(BaseStats Who, double Behind)> SharesBehind(bool withShutIn = true)
    {
        Body[] bodies = [.. FindBodies(withSummons: true)
            .Select(static body => body with { IsSeenThrough = false, Radius = body.Radius with { X = body.HalfWidth } })];
        return bodies.Where(body => withShutIn || !IsShutIn(body.Who, bodies)).Select(body => (body.Who, body.ShareBehind(bodies)));
    }

    /// <summary>
    /// Whether somebody hides a third or more of another's upper half. That one sees through them makes it no clearer. Helpers who keep to their
    /// hero's side may be hidden.
    /// </summary>
    public bool IsFaceBehind()
    {
        var bodies = FindOutlines();
        return Array.Exists(bodies, body => body.Who.Object.Get<SummonedEntity>() is null or { IsOfSquad: true }
            && Array.Exists(bodies, other => body.ShareOfFaceBehind(other) >= FaceLost));
    }

    /// <summary>Whether somebody runs into two others. Fallen heroes lie there too.</summary>
    public bool AreThreeJoined()
    {
        Body[] bodies = [.. FindOutlines(), .. game.Loop.Scenes.FindAll<Character>().Where(static hero => hero.Stats.IsDead)
            .Select(hero => BodyOf(hero.Stats).Lying())];
        return Array.Exists(bodies, body => bodies.Count(other => other != body && body.RunsInto(other)) >= 2);
    }

    private Body[] FindOutlines() =>
        [.. FindFreeBodies().Select(static body => body with { Radius = body.Radius with { X = body.HalfWidth } })];

    /// <summary>Of all who fight, summons included, and are not shut in.</summary>
    private Body[] FindFreeBodies()
    {
        var bodies = FindBodies(withSummons: true);
        return Array.FindAll(bodies, body => !IsShutIn(body.Who, bodies));
    }

    /// <summary>Counts before, behind or beside whom another stands so near that the player sees no floor between them. Summons count too.</summary>
    public void CountTouching(Tally tally)
    {
        var bodies = FindFreeBodies();
        foreach (var body in bodies)
            if (body.Who.Object.Get<Character>() != null) tally.HeroHeights.Add(2 * body.Radius.Y / _camera.Viewport.Height);
        foreach (var body in bodies) tally.Touching.Add(Array.Exists(bodies, other => other != body && body.DistanceTo(other) < Touching));
        tally.InEachOther.Add(Array.Exists(bodies, body => Array.Exists(bodies, other => other != body && StandsIn(body.Who, other.Who))));
    }

    /// <summary>Whether the two take the same room, where players see them: also as they lunge.</summary>
    private static bool StandsIn(BaseStats one, BaseStats other) => Vector3.Distance(BlowMotion.FeetOf(one), BlowMotion.FeetOf(other))
        < one.Object.Get<Walker>()!.Radius + other.Object.Get<Walker>()!.Radius - Leaning;

    /// <summary>
    /// Any two who stand so that the player sees one body in place of two, summons included. That one sees through the nearer one makes it
    /// no clearer.
    /// </summary>
    public IEnumerable<(BaseStats One, BaseStats Other)> FindPairsInOne()
    {
        var bodies = FindFreeBodies();
        for (int i = 0; i < bodies.Length; i++)
            for (int j = i + 1; j < bodies.Length; j++)
                if (bodies[i].Crowds(bodies[j])) yield return (bodies[i].Who, bodies[j].Who);
    }

    /// <summary>Whether hardly any floor is seen between this fighter and two others. One is whoever fights it hand to hand.</summary>
    public bool IsCrowded(BaseStats who)
    {
        var body = BodyOf(who);
        return FindBodies(withSummons: true).Count(other => other.Who != who && body.DistanceTo(other) < HardlyFree) > 1;
    }

    /// <summary>How many fighters, summons included, stand around the same one.</summary>
    public int MostAtOneSpot()
    {
        var bodies = FindFreeBodies();
        return bodies.Select(body => bodies.Count(other => body.DistanceTo(other) < AtOneSpot)).DefaultIfEmpty().Max();
    }

    /// <summary>How much of somebody who has just fallen those who still stand hide.</summary>
    public double ShareBehind(BaseStats fallen) => BodyOf(fallen).ShareBehind(FindBodies(withSummons: true));

    /// <summary>What somebody takes of the picture, in pixels.</summary>
    public Area AreaOf(BaseStats who)
    {
        var body = BodyOf(who);
        return Area.Around(body.Middle, body.Radius);
    }

    public bool ShowsBack(BaseStats who)
    {
        var body = who.Object.GetBelow<Model>()!.Transform;
        return Vector3.Dot(body.Forward, Vector3.Normalize((_camera.Eye - body.Position) with { Y = 0 })) < TurnedAway;
    }

    private Body[] FindBodies(bool withSummons = false) => [.. game.Loop.Scenes.FindAll<BaseStats>()
        .Where(who => !who.IsDead && (withSummons || who.Object.Get<SummonedEntity>() == null) && who.Object.GetBelow<Model>()?.Picture != null)
        .Select(BodyOf)];

    /// <summary>Whether the edge of the floor, which keeps clear of props by a small walker's radius, reaches into the body.</summary>
    private bool StandsInProps(BaseStats who)
    {
        const float SmallRadius = 0.45f, Soft = 0.2f;
        var walker = who.Object.Get<Walker>()!;
        return Enumerable.Range(0, 16).Select(static i => MathF.SinCos(MathF.Tau * i / 16)).Any(way => !game.Loop.Crowd.Floor.TryNearest(
            who.Transform.Position + (walker.Radius - SmallRadius - Soft) * new Vector3(way.Sin, 0, way.Cos), 0.05f, out _));
    }

    private Body BodyOf(BaseStats who)
    {
        var model = who.Object.GetBelow<Model>()!;
        var figure = model.Picture!.Figure;
        var size = (figure.High - figure.Low) * model.Transform.WorldScale;
        var foot = model.Transform.Position;
        var head = foot + size.Y * model.Transform.Up; // they lean back
        var middle = (foot + head) / 2;
        var (low, high, at) = (_camera.ToScreen(foot), _camera.ToScreen(head), _camera.ToScreen(middle));
        float width = _camera.ToScreen(middle + _camera.Right * Math.Min(size.X, size.Z) * Girth / 2).X - at.X;
        float halfWidth = _camera.ToScreen(middle + _camera.Right * (size.X + size.Z) / 4).X - at.X;
        return new Body(who, at.AsVector2(), new Vector2(width, (high.Y - low.Y) / 2), halfWidth, _camera.ToScreen(foot).Z,
            IsSeenThrough: model.Picture.Paint.Fade > 0.2f);
    }
}
