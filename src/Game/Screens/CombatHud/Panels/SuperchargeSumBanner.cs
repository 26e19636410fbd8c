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
/// All that a supercharge takes from foes, or gives back to friends, as one large number: it is one great blow, however many it reaches. It stands at
/// the upper edge, where it hides fewest, and makes way for whatever a foe asks for.
/// </summary>
public sealed class SuperchargeSumBanner : CastBanner
{
    /// <summary>Seconds from one hit to the next of the same supercharge.</summary>
    private const float AtOnce = 1;

    [Authored(Required = true)] private Label _number = null!;
    [Authored(Required = true)] private Image _ground = null!;

    /// <summary>The ground for what foes lose, and for what friends get back.</summary>
    [Authored(Required = true)] private Sprite _harm = null!, _help = null!;

    /// <summary>Played each time that the number grows.</summary>
    [Authored(Required = true)] private AbstractTweener _growth = null!;

    [Authored(Required = true)] private ReadingOrder _order = null!;

    [Inject] private readonly CombatService _combatService = null!;

    private readonly FreePlace _free = new();
    private BaseStats? _maker;
    private float _sum;
    private double _last = double.NegativeInfinity;
    private Vector2 _middle;
    private float _aside;

    protected override void OnStarted()
    {
        base.OnStarted();
        _middle = ((UiRect)Transform).AnchoredPosition;
        Keep(_combatService.OnHealthChanged.Where(change => change.IsSuperchargeHit || IsSuperchargeHeal(change)).Subscribe(Add));
    }

    /// <summary>Heals don't tell what they come from. While everything else is slow, they are the supercharge's.</summary>
    private bool IsSuperchargeHeal(HealthChangedEvent change) => change.Delta > 0 && change.Target.IsPlayer()
        && _combatService.ShowTimeInstance is { Ability: { Type: AbilityType.SuperchargeAbility } cast, Stats: { } healer }
        && Rescue.Heals(cast) && change.Source.Maker == healer;

    protected override void OnPlacing()
    {
        var self = (UiRect)Transform;
        self.AnchoredPosition = _middle;
        self.ScreenPosition += new Vector2(_aside, 0);
        self.ScreenPosition += _free.Find(UIUtils.GetScreenRect(_number), _order.FindTaken(_number));
    }

    private void Add(HealthChangedEvent change)
    {
        bool goesOn = change.Source.Maker == _maker && GameTime.Seconds - _last < AtOnce;
        _sum = (goesOn ? _sum : 0) + (change.Delta > 0 ? change.Delta : change.UncappedDelta);
        (_maker, _last) = (change.Source.Maker, GameTime.Seconds);
        _ground.Sprite = _sum > 0 ? _help : _harm;
        _number.Text = _sum > 0 ? $"+{NumberTexts.Up(_sum)}" : NumberTexts.Up(-_sum);
        if (!goesOn)
        {
            var self = (UiRect)Transform;
            self.AnchoredPosition = _middle;
            _aside = _order.FindAside(self);
            _free.Begin();
        }
        Show(inGameTime: true);
        _growth.Play();
    }
}
