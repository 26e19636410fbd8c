using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Common.UI;
using Talvik.Fight;
using Talvik.Presentation.Cameras;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// All signs and words that stand over fighters, in the order in which the player has to read them, and then all numbers, the oldest first. Each makes
/// way for those before it.
/// </summary>
public sealed class ReadingOrder : Behaviour
{
    /// <summary>Units that a bar takes over a head.</summary>
    private const float Bar = 34;

    [Authored(Required = true)] private UiRect[] _signs = [];

    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly CombatService _combatService = null!;

    private readonly List<Area> _taken = [];
    private readonly List<Label> _numbers = [];

    public void Add(Label number) => _numbers.Add(number);

    public void Remove(Label number) => _numbers.Remove(number);

    public StopSign[] FindSignsBefore(StopSign sign) =>
        [.. _signs.Select(static shown => shown.Object.Parent!.Get<StopSign>()).OfType<StopSign>().TakeWhile(other => other != sign)];

    /// <returns>What this word or number has to leave free, in pixels: whatever is seen of those before it. The list is used again by the next call.</returns>
    public List<Area> FindTaken(Label word)
    {
        FindSigns(before: word.Rect);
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
            if (sign.Object.ActiveInScene) _taken.Add(sign.Object.Get<Label>() is { } other ? UIUtils.GetScreenRect(other) : UIUtils.GetScreenRect(sign));
        }
        return _taken;
    }

    /// <summary>Where a word about a fighter covers least of those who fight.</summary>
    /// <param name="size">Of the word, in pixels.</param>
    /// <returns>For its middle; nothing if the fighter is not in the picture.</returns>
    public Vector2? FindPlace(Label word, Vector2 size, BaseStats about, bool isAtFeet) =>
        _cameraService.MainCamera is { View: var view } && ScreenAnchor.Find(view, about.HealthBarPosition.Position, topMargin: 0) != null
            ? WordPlace.Beside(AreaOf(about, view), size, isAtFeet, FindFighters(view), FindTaken(word)) : null;

    /// <summary>Which of these ways takes something large to where it covers least of those who fight, and of all signs. None is the first of them.</summary>
    /// <param name="ways">In units, as is the result.</param>
    public Vector2 FindClearest(UiRect sign, Vector2[] ways) =>
        _cameraService.MainCamera is { View: var view } ? WordPlace.Clearest(UIUtils.GetScreenRect(sign), ways, [.. FindFighters(view), .. FindSigns()]) : Vector2.Zero;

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
