using Engine.Cameras;
using Engine.Figures;
using Engine.Objects;
using Engine.Rendering;
using Engine.Ui;
using Fights;
using Talvik.Abilities;
using Talvik.Common.UI;
using Talvik.Controllers;
using Talvik.Fight;
using Talvik.Screens.CombatHud;
using Talvik.Stats;

namespace Readability;

/// <summary>Where the bars, numbers and faces of one frame lie, and what covers them. Nothing has to be drawn for it.</summary>
internal sealed class SignMeasure(FightGame game)
{
    /// <summary>Faces, bars and numbers count as covered from this share.</summary>
    private const float Covered = 0.25f;

    private const float FaceRadius = 0.22f, Faded = 0.1f;

    private readonly CameraView _camera = game.Service<CameraSteps>().Main!.View;
    private readonly StandMeasure _stands = new(game);

    public void Count(Tally tally)
    {
        GameUi.Current.LayOut();
        Area[] hud = FindInterface(above: CanvasLayer.World);
        var all = game.Loop.Scenes.FindAll<EntityHealthBar>();
        var fighters = game.Loop.Scenes.FindAll<BaseStats>().FindAll(static who => !who.IsDead && who.Object.Get<SummonedEntity>() == null);
        var bosses = all.Where(static bar => bar.Object.Get<PlayerTargetHealthBar>() != null).Select(static bar => bar.Owner).ToArray();
        Bar[] bars = [.. from who in fighters.Except(bosses)
                         let bar = all.Find(bar => bar.Owner == who)
                         where bar != null || (who.IsPlayer() ? who.HealthShare < 1 : !EntityUIHealthBars.IsBarless(who)) // healthy heroes need none
                         select BarOf(who, bar)];

        foreach (var bar in bars)
        {
            Area[] others = [.. bars.Where(other => other != bar).SelectMany(static other => other.Parts)];
            tally.BarsTouching.Add(bar.Parts.Any(part => others.Any(other => !part.Shared(other).IsEmpty)));
            tally.BarsCovered.Add(bar.Parts.Length == 0 || Share(Points(bar.Body), [.. hud, .. others], GameScreen.Area) >= Covered);
            tally.BarsAstray.Add(bar.Parts.Length > 0 && fighters.MinBy(who => Vector2.Distance(Head(who), bar.Tip)) != bar.Owner);
        }
        foreach (var who in fighters)
            tally.BodiesCovered.Add(Share(Points(UIUtils.GetScreenRect(who.Object.GetBelow<Model>()!)), hud, GameScreen.Area) >= Covered);
        foreach (var ring in AnnouncedBlows.In(game)) tally.RingsCovered.Add(Share(ring, hud, GameScreen.Area) >= Covered);
        Area[] numbers = [.. game.Loop.Scenes.FindAll<DamageTextUI>().Select(static text => text.Object.GetBelow<Label>()).OfType<Label>()
            .Where(static label => label is { Enabled: true, Text.Length: > 0 } && IsSeen(label)).Select(InkOf)];
        Area[] clocks = [.. FindTags(game).Select(AreaOf)];
        foreach (var clock in clocks) tally.ClocksTouching.Add(clocks.Any(other => other != clock && !clock.Shared(other).IsEmpty));
        foreach (var who in fighters) CountFace(tally, who, [.. bars.SelectMany(static bar => bar.Parts), .. clocks], numbers);
        foreach (var (i, number) in numbers.Index())
        {
            tally.NumbersCovered.Add(Share(Points(number), hud, GameScreen.Area) >= Covered);
            tally.NumbersOnNumbers.Add(Share(Points(number), [.. numbers[..i], .. numbers[(i + 1)..]]) >= Covered);
        }
    }

    private static Bar BarOf(BaseStats owner, EntityHealthBar? bar) => bar == null ? new Bar(owner, [], default, default)
        : new Bar(owner, [.. Parts(bar.Object)], AreaOf(bar.Object.Find("root/bar")!), ((UiRect)bar.Transform).ScreenPosition);

    /// <summary>What is seen of the interface, but for grounds as wide as the screen.</summary>
    private static Area[] FindInterface(CanvasLayer? above = null) =>
        [.. GameUi.Current.Canvases.Where(canvas => above == null || canvas.Layer > above)
            .SelectMany(static canvas => Parts(canvas.Object)).Where(static part => part.Width < GameScreen.Width)];

    /// <summary>All pictures at and below the object that can be seen.</summary>
    private static IEnumerable<Area> Parts(SceneObject top) =>
        top.GetAllBelow<Image>().Where(static image => image is { Enabled: true, Sprite: not null } && IsSeen(image))
            .Select(static image => AreaOf(image.Object));

    private static bool IsSeen(Graphic graphic)
    {
        float alpha = graphic.Colour.A;
        for (var at = graphic.Object; at != null; at = at.Parent) alpha *= at.Get<CanvasGroup>()?.Alpha ?? 1;
        return alpha >= Faded;
    }

    public static Area AreaOf(SceneObject part) => UIUtils.GetScreenRect((UiRect)part.Transform);

    /// <summary>Whether signs lie over the upper half of a body, in which the face is.</summary>
    public static bool IsFaceCovered(Area body, Area[] signs) => Share(Points(body with { Bottom = body.Middle.Y }), signs) >= Covered;

    /// <summary>Digits with their outline fill four fifths of the height of a line.</summary>
    private static Area InkOf(Label number)
    {
        var line = AreaOf(number.Object);
        return line with { Bottom = line.Bottom + line.Height / 10, Top = line.Top - line.Height / 10 };
    }

    /// <summary>The rays of a burst leave its corners free.</summary>
    private static Area InkOf(Area burst)
    {
        const float Rays = 0.15f;
        var (aside, above) = (Rays * burst.Width, Rays * burst.Height);
        return new Area(burst.Left + aside, burst.Bottom + above, burst.Right - aside, burst.Top - above);
    }

    /// <summary>Evenly spread over the area.</summary>
    private static IEnumerable<Vector2> Points(Area area)
    {
        const int Side = 12;
        for (int i = 0; i < Side * Side; i++)
            yield return new Vector2(area.Left + area.Width * (i % Side + 0.5f) / Side,
                area.Bottom + area.Height * (i / Side + 0.5f) / Side);
    }

    /// <summary>The share of the points that lie under one of the covers, or outside the frame if one is given.</summary>
    private static double Share(IEnumerable<Vector2> points, Area[] covers, Area? frame = null) =>
        points.Average(point => frame?.Contains(point) == false || covers.Any(cover => cover.Contains(point)) ? 1 : 0);

    /// <summary>
    /// While several great blows are wound up, counts whether only one sign speaks, and whether anything covers the faces of their makers.
    /// </summary>
    public void CountThreats(Tally tally)
    {
        GameUi.Current.LayOut();
        SceneObject[] tags = [.. FindTags(game)];
        tally.SeveralWords.Add(tags.Count(static tag => tag.Find("word")!.ActiveInScene) > MostAsked(game.Service<CombatService>()));
        Area[] signs = FindInterface();
        foreach (var maker in GreatBlows.FindWoundUp(game.Service<CombatService>()).Select(static blow => blow.AbilitySource.Stats!).Distinct())
            tally.MakersCovered.Add(!_stands.ShowsBack(maker) && Share(FaceOf(maker), signs, GameScreen.Area) >= Covered);
    }

    /// <summary>The signs over foes that are seen now.</summary>
    public static IEnumerable<SceneObject> FindTags(FightGame game) =>
        game.Loop.Scenes.FindAll<StopSign>().Select(static sign => sign.Object.Find("tag")!).Where(static tag => tag.ActiveInScene);

    /// <summary>How many different things foes may ask for just now: only those who do it on purpose say two words.</summary>
    public static int MostAsked(CombatService combat) =>
        GreatBlows.FindWoundUp(combat).Any(static blow => GreatBlows.FindPartner(blow) != null) ? 2 : 1;

    /// <summary>For each word that praises or explains beside a fighter, counts whether it covers a face.</summary>
    /// <returns>Whether there is any.</returns>
    public bool CountWords(Tally tally)
    {
        int counted = tally.WordsOnFaces.Count;
        GameUi.Current.LayOut();
        Vector2[][] faces = [.. game.Loop.Scenes.FindAll<BaseStats>().FindAll(who => !who.IsDead && !_stands.ShowsBack(who))
            .Select(who => FaceOf(who).ToArray())];
        foreach (var banner in game.Loop.Scenes.FindAll<PraiseBanner>())
        {
            if (banner.Object.GetBelow<Label>() is not { } word || !IsSeen(word)) continue;
            Area[] covers = [UIUtils.GetScreenRect(word), .. Parts(banner.Object).Select(InkOf)];
            tally.WordsOnFaces.Add(Array.Exists(faces, face => Share(face, covers) >= Covered));
        }
        return tally.WordsOnFaces.Count > counted;
    }

    /// <summary>
    /// Counts what there is to read over the fight: below the bars at the upper edge and above the heroes' cards. The names of cards have their own
    /// corner.
    /// </summary>
    /// <returns>How many texts.</returns>
    public int CountTexts(Tally tally)
    {
        const float TopBars = 92, Cards = 230; // in units
        GameUi.Current.LayOut();
        string[] texts = [.. game.Loop.Scenes.FindAll<Label>().Where(static label => label is { Enabled: true, Text.Length: > 0 } && IsSeen(label)
            && label.Object.GetAbove<AbilityCastSuccessBanner>() == null && UIUtils.GetScreenRect(label).Middle.Y is var height
            && height > Cards * GameScreen.Scale && height < GameScreen.Height - TopBars * GameScreen.Scale).Select(static label => label.Text)];
        tally.Texts.Add(texts.Length);
        tally.Words.Add(texts.Sum(static text => text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Length));
        Vector2[] heads = [.. game.Loop.Scenes.FindAll<BaseStats>().Where(static who => !who.IsDead).Select(Head)];
        Area[] buttons = [.. game.Loop.Scenes.FindAll<Button>().Where(static button => button.Object.ActiveInScene)
            .Select(static button => AreaOf(button.Object))
            .Where(static area => area.Width < GameScreen.Width / 2)];
        Vector2[][] heroes = [.. game.Loop.Scenes.FindAll<BaseStats>().FindAll(static who => !who.IsDead && who.IsPlayer())
            .Select(who => UIUtils.GetScreenRect(who.Object.GetBelow<Model>()!))
                .Select(static body => Points(body with { Bottom = body.Middle.Y }).ToArray())];
        foreach (var sign in game.Loop.Scenes.FindAll<StopSign>())
            if (sign.Object.Find("tag") is { ActiveInScene: true } tag && sign.Who is { } who && AreaOf(tag) is var area)
            {
                tally.SignsOnHeroes.Add(!who.IsPlayer() && Array.Exists(heroes, head => Share(head, [area]) >= Covered));
                tally.SignsUnderButtons.Add(Array.Exists(buttons, button => !button.Shared(area).IsEmpty));
                tally.SignsAstray.Add(!IsUnder(area, Head(who)) && Array.Exists(heads, head => IsUnder(area, head)));
                tally.SignsAway.Add(who.Object.GetBelow<Model>() is { } body && IsAway(area, UIUtils.GetScreenRect(body)));
            }
        return texts.Length;
    }

    /// <summary>Whether the sign seems to be that head's.</summary>
    private static bool IsUnder(in Area sign, Vector2 head)
    {
        const float Near = 80;
        return head.X > sign.Left && head.X < sign.Right && head.Y < sign.Top && head.Y > sign.Bottom - Near * GameScreen.Scale;
    }

    /// <summary>Whether there is more than a bar between them.</summary>
    private static bool IsAway(in Area sign, in Area body)
    {
        const float Near = 50;
        var gap = new Vector2(MathF.Max(sign.Left - body.Right, body.Left - sign.Right), MathF.Max(sign.Bottom - body.Top, body.Bottom - sign.Top));
        return Vector2.Max(gap, Vector2.Zero).Length() > Near * GameScreen.Scale;
    }

    /// <summary>While a boss winds up a great blow, counts whether anything of the interface covers its face, or the face is cut off.</summary>
    public void CountBossFace(Tally tally, BaseStats boss)
    {
        if (!GreatBlows.FindWoundUp(game.Service<CombatService>()).Any(blow => blow.AbilitySource.Stats == boss)) return;
        tally.BossFacesCovered.Add(Share(FaceOf(boss), FindInterface(), GameScreen.Area) >= Covered);
    }

    private void CountFace(Tally tally, BaseStats who, Area[] bars, Area[] numbers)
    {
        bool showsBack = _stands.ShowsBack(who);
        tally.Backs.Add(showsBack);
        tally.FacesUnderBars.Add(!showsBack && Share(FaceOf(who), bars) >= Covered);
        tally.FacesUnderNumbers.Add(!showsBack && Share(FaceOf(who), numbers) >= Covered);
    }

    /// <summary>Evenly spread over a disc around the eyes.</summary>
    private IEnumerable<Vector2> FaceOf(BaseStats who)
    {
        var picture = who.Object.GetBelow<Model>()!.Picture!;
        var figure = picture.Figure;
        int bone = figure.FindBone("eyes");
        var rest = bone >= 0 ? figure.Bones[bone].Rest : new Vector3(0, figure.High.Y * 0.65f, figure.High.Z * 0.7f);
        var eyes = Vector3.Transform(rest, picture.Bones[Math.Max(bone, 0)]);
        var middle = OnScreen(eyes);
        float radius = Vector2.Distance(middle, OnScreen(eyes + _camera.Right * FaceRadius));
        return Points(Area.Around(middle, new Vector2(radius)))
            .Where(point => Vector2.Distance(point, middle) <= radius);
    }

    private Vector2 Head(BaseStats who) => OnScreen(who.HealthBarPosition.Position);

    private Vector2 OnScreen(Vector3 point) => _camera.ToScreen(point).AsVector2();

    /// <param name="Parts">With its icons and words; none if it is missing.</param>
    /// <param name="Body">What shows the health.</param>
    private sealed record Bar(BaseStats Owner, Area[] Parts, Area Body, Vector2 Tip);
}
