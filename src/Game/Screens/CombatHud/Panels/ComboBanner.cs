using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Rendering;
using Engine.Ui;
using R3;
using Talvik.Common.UI;
using Talvik.Fight;
using Talvik.Presentation.Cameras;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Calls a combo by its name, near the feet of the first who is struck, and tells how many there were at once.
/// </summary>
public sealed class ComboBanner : CastBanner
{
    /// <summary>Seconds within which combos belong to one blow.</summary>
    private const float AtOnce = 0.6f;

    /// <summary>Of the word, in units.</summary>
    private const float Height = 44;

    /// <summary>Where there may be room for it, the best first: aside by as much as leaves the body free, and up from the feet in heights of the word.</summary>
    private static readonly Vector2[] _places =
        [new(0, 0), new(0, -1), new(1, 1), new(-1, 1), new(1, 0), new(-1, 0), new(1, 2), new(-1, 2), new(0, -2), new(1, -1), new(-1, -1), new(1.6f, 0), new(-1.6f, 0)];

    [Authored(Required = true)] private Label _word = null!;

    /// <summary>Units at the lower edge and at the sides that its middle stays out of.</summary>
    [Authored] private float _bottomMargin, _sideMargin;

    [Authored(Required = true)] private ReadingOrder _order = null!;

    [Inject] private readonly CharacterService _characterService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly CameraService _cameraService = null!;

    private StatusEffectCombo? _last;
    private double _begun = double.NegativeInfinity;
    private int _count;
    private Vector2 _place;
    private readonly FreePlace _free = new();

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_combatService.OnCombo.Subscribe(news =>
        {
            bool goesOn = news.Combo == _last && GameTime.Seconds - _begun < AtOnce;
            _count = goesOn ? _count + 1 : 1;
            _word.Text = _count > 1 ? $"{news.Combo.EffectName} x{_count}" : news.Combo.EffectName;
            if (goesOn) return;
            (_last, _begun) = (news.Combo, GameTime.Seconds);
            PlaceNear(news.Target);
            Show(inGameTime: true);
        }));
    }

    /// <summary>After the others have moved and grown.</summary>
    protected override void OnEnabled() => GameLoop.Current.On(FramePhase.Revealing, MakeWay);

    protected override void OnDisabled() => GameLoop.Current.Off(FramePhase.Revealing, MakeWay);

    private void MakeWay()
    {
        var self = (UiRect)Transform;
        self.ScreenPosition = _place;
        _free.Begin(); // at once: a louder word grows faster than this one could glide
        self.ScreenPosition = _place + _free.Find(UIUtils.GetScreenRect(_word), _order.FindTaken(_word));
    }

    /// <summary>At the feet, or else where it covers least of those who fight and of what the player has to read.</summary>
    private void PlaceNear(BaseStats target)
    {
        if (_cameraService.MainCamera is not { View: var view }) return;
        Area[] taken =
        [
            .. _combatService.ActiveEnemies.Concat(_characterService.SpawnedCharacters.Select(static hero => hero.Stats))
                .Where(static who => !who.IsDead).Select(who => ScreenAnchor.AreaOf(who, view)),
            .. _order.FindTaken(_word),
        ];
        float halfWidth = _word.PreferredWidth / 2 * GameScreen.Scale, height = Height * GameScreen.Scale;
        var feet = view.ToScreen(target.Transform.Position).AsVector2();
        float aside = halfWidth + ScreenAnchor.HalfWidthOf(target, target.Transform.Position, view);
        _place = _places.Select(place => ScreenAnchor.Clear(feet + place * new Vector2(aside, height), _bottomMargin, _sideMargin)).MinBy(Covered);

        float Covered(Vector2 place)
        {
            var word = new Area(place.X - halfWidth, place.Y - height, place.X + halfWidth, place.Y);
            return taken.Select(other => word.Shared(other)).Where(static shared => !shared.IsEmpty).Sum(static shared => shared.Width * shared.Height);
        }
    }
}
