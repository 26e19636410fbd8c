using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Common.UI;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// All that a supercharge takes from foes, or gives back to friends, as one number: it is one great blow, however many it reaches. The more it is beside what
/// usual cards do, the larger. It stands beside the fight, at the name of the supercharge, and makes way for whatever a foe asks for.
/// </summary>
public sealed class SuperchargeSumBanner : CastBanner
{
    /// <summary>Seconds from one hit to the next of the same supercharge.</summary>
    private const float AtOnce = 1;

    /// <summary>Its size when it does no more than a usual card, and how many of those make it as large as it gets.</summary>
    private const float LeastSize = 0.55f, Large = 6;

    /// <summary>How much the latest usual card counts.</summary>
    private const float Latest = 0.3f;

    [Authored(Required = true)] private Label _number = null!;
    [Authored(Required = true)] private Image _ground = null!;

    /// <summary>The ground for what foes lose, and for what friends get back.</summary>
    [Authored(Required = true)] private Sprite _harm = null!, _help = null!;

    /// <summary>Played each time that the number grows.</summary>
    [Authored(Required = true)] private AbstractTweener _growth = null!;

    /// <summary>Holds number and ground, which grow with what was done.</summary>
    [Authored(Required = true)] private UiRect _star = null!;

    /// <summary>Ways in units to other places where it may stand. It takes the first that hides fewest.</summary>
    [Authored] private Vector2[] _elsewhere = [];

    [Authored(Required = true)] private ReadingOrder _order = null!;

    [Inject] private readonly CombatService _combatService = null!;

    private readonly FreePlace _free = new();
    private BaseStats? _maker;
    private float _sum, _usual;
    private double _last = double.NegativeInfinity;
    private Vector2 _middle, _place;

    protected override void OnStarted()
    {
        base.OnStarted();
        _middle = _place = ((UiRect)Transform).AnchoredPosition;
        Keep(_combatService.OnHealthChanged.Where(static change => change.IsCardHit)
            .Subscribe(change => _usual = _usual == 0 ? -change.UncappedDelta : float.Lerp(_usual, -change.UncappedDelta, Latest)));
        Keep(_combatService.OnHealthChanged.Where(change => change.IsSuperchargeHit || IsSuperchargeHeal(change)).Subscribe(Add));
    }

    /// <summary>Heals don't tell what they come from. While everything else is slow, they are the supercharge's.</summary>
    private bool IsSuperchargeHeal(HealthChangedEvent change) => change.Delta > 0 && change.Target.IsPlayer()
        && _combatService.ShowTimeInstance is { Ability: { Type: AbilityType.SuperchargeAbility } cast, Stats: { } healer }
        && Rescue.Heals(cast) && change.Source.Maker == healer;

    protected override void OnPlacing()
    {
        var self = (UiRect)Transform;
        self.AnchoredPosition = _place;
        self.ScreenPosition += _free.Find(UIUtils.GetScreenRect(_number), _order.FindTaken(_number));
    }

    private void Add(HealthChangedEvent change)
    {
        bool goesOn = change.Source.Maker == _maker && GameTime.Seconds - _last < AtOnce;
        _sum = (goesOn ? _sum : 0) + (change.Delta > 0 ? change.Delta : change.UncappedDelta);
        (_maker, _last) = (change.Source.Maker, GameTime.Seconds);
        _ground.Sprite = _sum > 0 ? _help : _harm;
        _number.Text = _sum > 0 ? $"+{NumberTexts.Up(_sum)}" : NumberTexts.Up(-_sum);
        float size = float.Lerp(LeastSize, 1, _usual == 0 ? 1 : Math.Clamp((MathF.Abs(_sum) / _usual - 1) / (Large - 1), 0, 1));
        _star.LocalScale = new Vector3(size, size, 1);
        if (!goesOn)
        {
            ((UiRect)Transform).AnchoredPosition = _middle;
            _place = _middle + _order.FindClearest(_star, _elsewhere);
            _free.Begin();
        }
        Show(inGameTime: true);
        _growth.Play();
    }
}
