using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Common.UI;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Presentation.Cameras;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// All signs and words that stand over fighters, in the order in which the player has to read them, and then all numbers, the oldest first. Each
/// makes way for those before it.
/// </summary>
public sealed class ReadingOrder : Behaviour
{
    /// <summary>Units that a bar takes over a head.</summary>
    private const float Bar = 34;

    /// <summary>
    /// Units at the upper edge that signs leave free: below the bar of a boss, below the buttons in the corners, and between these.
    /// </summary>
    private const float BelowBoss = 158, BelowButtons = 162, BetweenButtons = 142;

    /// <summary>How far the buttons reach from both sides, and from above.</summary>
    private const float Buttons = 350, ButtonsEnd = 84;

    [Authored(Required = true)] private UiRect[] _signs = [];

    /// <summary>It hangs out of the bar of a boss, over all signs.</summary>
    [Authored] private UiRect? _portrait;

    [Inject("boss")] private readonly EntityTag _bossEntityTag = null!;
    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly CombatService _combatService = null!;

    private readonly List<Area> _taken = [];
    private readonly List<Label> _numbers = [];
    private readonly List<UiRect> _banners = [];

    public void Add(Label number) => _numbers.Add(number);

    public void Remove(Label number) => _numbers.Remove(number);

    /// <summary>Lies on top of all these, and goes when a sign needs its place. Words and numbers have to make way for it.</summary>
    public void Add(UiRect banner) => _banners.Add(banner);

    public StopSign[] FindSignsBefore(StopSign sign) =>
        [.. _signs.Select(static shown => shown.Object.Parent!.Get<StopSign>()).OfType<StopSign>().TakeWhile(other => other != sign)];

    /// <param name="halfWidth">Of the sign, in units.</param>
    /// <returns>How many units stay free above a sign over that head. It is asked in every frame and uses no memory.</returns>
    public float FindTopMargin(CameraView view, BaseStats who, float halfWidth)
    {
        foreach (var foe in _combatService.ActiveEnemies)
            if (foe.HasEntityTag(_bossEntityTag)) return BelowBoss;
        float x = view.ToScreen(who.HealthBarPosition.Position).X, corner = (Buttons + halfWidth) * GameScreen.Scale;
        return x < corner || x > GameScreen.Width - corner ? BelowButtons : BetweenButtons;
    }

    /// <returns>By how many pixels a sign has to come down to be seen below the portrait of a boss and the buttons in the corners.</returns>
    public float FindWayDown(in Area sign)
    {
        float corner = Buttons * GameScreen.Scale, way = 0;
        if (sign.Left < corner || sign.Right > GameScreen.Width - corner)
            way = MathF.Max(0, sign.Top - GameScreen.Height + ButtonsEnd * GameScreen.Scale);
        if (_portrait is not { Object.ActiveInScene: true }) return way;
        var portrait = UIUtils.GetScreenRect(_portrait);
        return portrait.Shared(sign).IsEmpty ? way : MathF.Max(way, sign.Top - portrait.Bottom);
    }

    /// <returns>
    /// What this word or number has to leave free, in pixels: whatever is seen of those before it. The list is used again by the next call.
    /// </returns>
    public List<Area> FindTaken(Label word)
    {
        FindSigns(before: word.Rect);
        foreach (var banner in _banners)
            if (banner.Object.ActiveInScene) _taken.Add(UIUtils.GetScreenRect(banner));
        if (Array.IndexOf(_signs, word.Rect) >= 0) return _taken;
        foreach (var number in _numbers)
        {
            if (number == word) break;
            if (number.Object.ActiveInScene) _taken.Add(UIUtils.GetScreenRect(number)); // not while its fighter is outside the picture
        }
        return _taken;
    }

    /// <returns>The same for what lies on top of all these: whatever is seen of the signs.</returns>
    public List<Area> FindSigns(UiRect? before = null)
    {
        _taken.Clear();
        foreach (var sign in _signs)
        {
            if (sign == before) break;
            if (sign.Object.ActiveInScene)
                _taken.Add(sign.Object.Get<Label>() is { } other ? UIUtils.GetScreenRect(other) : UIUtils.GetScreenRect(sign));
        }
        return _taken;
    }

    /// <summary>Where a word about a fighter covers nobody who fights.</summary>
    /// <param name="size">Of the word, in pixels.</param>
    /// <param name="isNear">Only right beside the fighter.</param>
    /// <returns>For its middle; nothing if there is no room, or the fighter is not in the picture.</returns>
    public Vector2? FindPlace(Label word, Vector2 size, BaseStats about, bool isNear) =>
        _cameraService.MainCamera is { View: var view } && ScreenAnchor.Find(view, about.HealthBarPosition.Position, topMargin: 0) != null
            ? WordPlace.Beside(AreaOf(about, view), size, FindFighters(view), FindTaken(word), isNear) : null;

    /// <summary>Whether somebody has come to where a word stands, or something that is read before it.</summary>
    /// <param name="area">Where that is, in pixels.</param>
    public bool IsInTheWay(Label word, in Area area) =>
        _cameraService.MainCamera is { View: var view } && WordPlace.Covers(area, FindFighters(view), FindTaken(word));

    private Area[] FindFighters(CameraView view) =>
    [
        .. _combatService.ActiveEnemies.Concat(_characterService.SpawnedCharacters.Select(static hero => hero.Stats))
            .Concat(_combatService.Summons.Select(static summon => summon.Stats)).Where(static who => !who.IsDead).Select(who => AreaOf(who, view)),
    ];

    /// <summary>With the bar over the head.</summary>
    private static Area AreaOf(BaseStats who, CameraView view)
    {
        var body = ScreenAnchor.AreaOf(who, view);
        return body with { Top = body.Top + Bar * GameScreen.Scale };
    }
}
