using Engine.Figures;
using Engine.Loop;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Common.UI;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>Finds out on which side of a fighter a sign covers least of what the player watches: the bodies and bars of all others.</summary>
internal sealed class ClearSide(CharacterService characterService, CombatService combatService)
{
    private static readonly Place OverHead = new(0, 0, 0);

    /// <summary>
    /// Over the head, where players look for it, it may slide aside as far as its tip still points down, or stand higher by its own height. Only if
    /// others are there too it stands right beside the bar or the body.
    /// </summary>
    private static readonly Place[] Places =
    [
        OverHead, new(0, 1, 1.2f),
        .. ((int[])[1, -1]).SelectMany(static side => (Place[])
        [
            new(side, 0, 0.3f), new(side, 1, 1.4f), new(2 * side, -1, 1.4f), new(2 * side, 0, 1.6f), new(2 * side, -2, 1.8f),
        ]),
    ];

    /// <summary>How far it slides, as a share of its width.</summary>
    private const float Slide = 0.35f;

    /// <summary>How far a whole bar over a head reaches, in units, with its clique at the left.</summary>
    internal const float LongBarRight = 50, LongBarLeft = 76;

    /// <summary>How high it is, and how far above it a sign seems to be theirs.</summary>
    private const float BarHeight = 24, SeemsOwn = 58;

    /// <summary>What it counts to seem theirs: a line leads to whose it is.</summary>
    private const float Seems = 1;

    /// <summary>How much of a body's width its middle takes.</summary>
    private const float Girth = 0.6f;

    /// <summary>Where the legs of foes end, as a share of the height of the bar. Heroes count whole: the floor below them tells of danger.</summary>
    private const float Legs = 0.3f;

    /// <summary>What must come free before it moves: players look for it where it was. Only a hero's face, or another sign, is worth that.</summary>
    private const float LeastGain = 5;

    /// <summary>What it counts to cover the face that it speaks of, their bar, and a sign that is read before it.</summary>
    private const float OwnFace = 40, OwnBar = 3, Sign = 20;

    /// <summary>The same for the bar of a hero in danger: a quarter of it is enough to have the sign move.</summary>
    private const float BarInDanger = 30;

    /// <summary>Half of the width of a bar in units, and of a face in metres.</summary>
    private const float HalfBar = 34, HalfFace = 0.25f;

    /// <summary>Where the eyes are on the way to the bar, as long as the figure is unknown.</summary>
    private const float Eyes = 0.8f;

    /// <summary>How much more it counts to cover a hero in danger, or any other, than a foe, and what a face adds to the rest of a body.</summary>
    private const float InDanger = 8, Hero = 6, Face = 2;

    /// <summary>Where faces begin, as a share of the height of the bar.</summary>
    private const float Chin = 0.45f;

    /// <summary>How fast it changes sides.</summary>
    private const float Pace = 9;

    private readonly List<(Area Area, float Weight)> _watched = [];
    private BaseStats? _who;
    private Place _side;
    private Vector2 _offset;

    /// <summary>Of the fighter.</summary>
    public Model? Figure { get; private set; }

    /// <summary>It is gone. The next one looks for its place anew.</summary>
    public void Leave() => _who = null;

    /// <param name="overHead">The sign's place over the head, in pixels.</param>
    /// <param name="size">Of the sign, in units.</param>
    /// <param name="rise">Units from its place up to the sign.</param>
    /// <param name="highest">Where its place may be at most, in pixels.</param>
    /// <param name="signs">Where those lie that are read before it.</param>
    public Vector2 Find(CameraView view, BaseStats who, Vector2 overHead, Vector2 size, float rise, float highest, List<Area> signs)
    {
        bool isNew = _who != who;
        if (isNew) (_who, Figure, _side) = (who, who.Object.GetBelow<Model>(withInactive: true), OverHead);
        NoteOthers(view, who);
        NoteOwn(view, who);
        foreach (var sign in signs) _watched.Add((sign, Sign));
        float scale = GameScreen.Scale;
        float head = view.ToScreen(who.HealthBarPosition.Position).X;
        var figure = Figure is { Runs: true } ? UIUtils.GetScreenRect(Figure) : UIUtils.GetScreenRect(who.Object); // some vanish for a trick
        var best = _side;
        float least = Covers(_side) - (isNew ? 0 : LeastGain);
        foreach (var side in Places)
            if (Covers(side) is var covers && covers < least) (best, least) = (side, covers);
        _side = best;
        _offset = Vector2.Lerp(_offset, OffsetOf(_side), isNew ? 1 : MathF.Min(1, Pace * GameTime.RealDelta));
        return overHead + _offset;

        Vector2 OffsetOf(Place side)
        {
            float up = side.Up >= 0 ? side.Up * size.Y : (BarHeight + size.Y * (2 * side.Up + 1)) / 2 - rise;
            if (Math.Abs(side.Aside) < 2) return new Vector2(side.Aside * Slide * size.X, up) * scale;
            float edge = side.Aside > 0 ? MathF.Max(head + LongBarRight * scale, figure.Right) : MathF.Min(head - LongBarLeft * scale, figure.Left);
            return new Vector2(edge + MathF.Sign(side.Aside) * size.X / 2 * scale - overHead.X, up * scale);
        }

        float Covers(Place side)
        {
            if (side.Up > 0 && overHead.Y + side.Up * size.Y * scale > highest) return float.MaxValue;
            var place = overHead + OffsetOf(side);
            var low = new Vector2(Math.Clamp(place.X - size.X / 2 * scale, 0, GameScreen.Width - size.X * scale), place.Y + rise * scale);
            var sign = new Area(low.X, low.Y, low.X + size.X * scale, low.Y + size.Y * scale);
            float covered = side.Costs;
            foreach (var (area, weight) in _watched)
                if (sign.Shared(area) is { IsEmpty: false } shared) covered += weight * shared.Width * shared.Height / (area.Width * area.Height);
            return covered;
        }
    }

    /// <summary>Where somebody who reels or leans has them.</summary>
    public Vector3 FindEyes(BaseStats who) => Figure?.Picture is { } picture && picture.Figure.FindBone("eyes") is >= 0 and var eyes
        ? Vector3.Transform(picture.Figure.Bones[eyes].Rest, picture.Bones[eyes])
        : Vector3.Lerp(who.Transform.Position, who.HealthBarPosition.Position, Eyes);

    /// <summary>Whether somebody stands before this fighter there.</summary>
    /// <param name="place">In pixels.</param>
    public bool IsCovered(CameraView view, BaseStats who, Vector2 place)
    {
        float depth = view.ToScreen(who.Transform.Position).Z;
        foreach (var hero in characterService.SpawnedCharacters)
            if (Covers(hero.Stats)) return true;
        foreach (var foe in combatService.ActiveEnemies)
            if (Covers(foe)) return true;
        return false;

        bool Covers(BaseStats other) => other != who && !other.IsDead && view.ToScreen(other.Transform.Position).Z < depth
            && ScreenAnchor.AreaOf(other, view).Contains(place);
    }

    private void NoteOthers(CameraView view, BaseStats who)
    {
        _watched.Clear();
        foreach (var hero in characterService.SpawnedCharacters) Note(view, hero.Stats);
        foreach (var foe in combatService.ActiveEnemies)
            if (foe != who) Note(view, foe);
        foreach (var summon in combatService.Summons)
            if (summon.Stats is { } helper && helper != who) Note(view, helper);
    }

    /// <summary>Under the upper edge of the picture it comes down over them.</summary>
    private void NoteOwn(CameraView view, BaseStats who)
    {
        var eyes = FindEyes(who);
        var face = view.ToScreen(eyes).AsVector2();
        float half = view.ToScreen(eyes + HalfFace * view.Right).X - face.X;
        _watched.Add((Area.Around(face, new Vector2(half)), OwnFace));
        if (EnemyConfig.Of(who) is { LeadsFight: true }) return; // their bar lies at the top
        _watched.Add((FindBar(view, who), OwnBar));
    }

    private static Area FindBar(CameraView view, BaseStats who)
    {
        var (bar, scale) = (view.ToScreen(who.HealthBarPosition.Position), GameScreen.Scale);
        return new Area(bar.X - HalfBar * scale, bar.Y, bar.X + HalfBar * scale, bar.Y + BarHeight * scale);
    }

    private void Note(CameraView view, BaseStats other)
    {
        if (other.IsDead) return;
        var head = other.HealthBarPosition.Position;
        var (top, low) = (view.ToScreen(head), view.ToScreen(Vector3.Lerp(other.Transform.Position, head, other.IsPlayer() ? 0 : Legs)));
        float half = ScreenAnchor.HalfWidthOf(other, head, view, Girth);
        float chin = view.ToScreen(Vector3.Lerp(other.Transform.Position, head, Chin)).Y;
        bool isInDanger = other.IsPlayer() && (other.NeedsHelp || GreatBlows.IsThreatened(other, combatService));
        float weight = isInDanger ? InDanger : other.IsPlayer() ? Hero : 1;
        float bar = top.Y + BarHeight * GameScreen.Scale;
        _watched.Add((new Area(top.X - half, low.Y, top.X + half, bar), weight));
        _watched.Add((new Area(top.X - half, bar, top.X + half, bar + SeemsOwn * GameScreen.Scale), Seems));
        _watched.Add((new Area(top.X - half, chin, top.X + half, top.Y), weight * Face));
        if (isInDanger) _watched.Add((FindBar(view, other), BarInDanger));
    }

    /// <param name="Aside">To the right: 1 is over the head and slid aside, 2 beside them.</param>
    /// <param name="Up">In heights of it: 0 is over the head, below that it stands beside them.</param>
    /// <param name="Costs">What it counts to stand there.</param>
    private readonly record struct Place(int Aside, int Up, float Costs);
}
