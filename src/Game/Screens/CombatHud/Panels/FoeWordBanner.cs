using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Common.UI;
using Talvik.Fight;
using Talvik.Presentation.Cameras;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// A word about a foe. It stands still beside it, where it covers least of those who fight, and makes way for whatever the player has to read first.
/// </summary>
public abstract class FoeWordBanner : CastBanner
{
    /// <summary>In units: what a bar over a head takes, and the room of a word in heights of its letters.</summary>
    private const float Bar = 34, Line = 1.4f;

    private readonly FreePlace _free = new();

    [Authored(Required = true)] private Label _word = null!;

    [Authored(Required = true)] private ReadingOrder _order = null!;

    /// <summary>How large its motion leaves it.</summary>
    [Authored] private float _size = 1;

    /// <summary>It belongs at the feet, and not over the head.</summary>
    [Authored] private bool _isAtFeet;

    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly CombatService _combatService = null!;

    private Vector2 _place;

    /// <summary>After the signs have moved.</summary>
    protected override void OnEnabled() => GameLoop.Current.On(FramePhase.Revealing, MakeWay);

    protected override void OnDisabled() => GameLoop.Current.Off(FramePhase.Revealing, MakeWay);

    /// <param name="stayTime">Left out, it is the usual one.</param>
    protected void Show(BaseStats? foe, string word, float? stayTime = null)
    {
        _word.Text = word;
        if (foe == null || _cameraService.MainCamera is not { View: var view }
            || ScreenAnchor.Find(view, foe.HealthBarPosition.Position, topMargin: 0) == null) return;
        var fighters = _combatService.ActiveEnemies.Concat(_characterService.SpawnedCharacters.Select(static hero => hero.Stats))
            .Concat(_combatService.Summons.Select(static summon => summon.Stats)).Where(static who => !who.IsDead).Select(who => AreaOf(who, view));
        var room = _size * GameScreen.Scale * new Vector2(_word.PreferredWidth, Line * _word.FontSize);
        _place = WordPlace.Find(room, AreaOf(foe, view), _isAtFeet, [.. fighters], _order.FindTaken(_word));
        Show(inGameTime: true, stayTime); // like the opening, whose sign takes its place
    }

    /// <summary>It says something else, and stays where it is.</summary>
    protected void Rewrite(string word) => _word.Text = word;

    /// <summary>Somebody with the bar over their head.</summary>
    private static Area AreaOf(BaseStats who, CameraView view)
    {
        var body = ScreenAnchor.AreaOf(who, view);
        return body with { Top = body.Top + Bar * GameScreen.Scale };
    }

    private void MakeWay()
    {
        var self = (UiRect)Transform;
        self.ScreenPosition = _place;
        _free.Begin(); // at once: a louder word grows faster than this one could glide
        self.ScreenPosition = _place + _free.Find(UIUtils.GetScreenRect(_word), _order.FindTaken(_word));
    }
}
