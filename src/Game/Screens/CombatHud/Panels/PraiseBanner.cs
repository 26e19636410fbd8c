using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Ui;
using R3;
using Talvik.Common.UI;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Tells what was done about a foe. It stands still beside it, where it covers least of those who fight, and makes way for whatever the player has to
/// read first. When a great blow gets through, that is the news of the moment, and nobody is praised for anything else.
/// </summary>
public abstract class PraiseBanner : CastBanner
{
    /// <summary>Seconds for which it is.</summary>
    private const float News = 1.5f;

    /// <summary>The room that a word takes, in heights of its letters.</summary>
    private const float Line = 1.4f;

    [Authored(Required = true)] private Label _word = null!;

    [Authored(Required = true)] private ReadingOrder _order = null!;

    /// <summary>How large its motion leaves it.</summary>
    [Authored] private float _size = 1;

    [Inject] private protected readonly CombatService _combatService = null!;

    private readonly FreePlace _free = new();
    private double _lastMiss = double.NegativeInfinity;
    private Vector2 _place;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_combatService.OnHealthChanged.Where(static change => change.MissForce > 0).Subscribe(_ =>
        {
            _lastMiss = GameTime.Seconds;
            Hide();
        }));
    }

    /// <param name="stayTime">Left out, it is the usual one.</param>
    protected void Praise(BaseStats? foe, string word, float? stayTime = null)
    {
        if (GameTime.Seconds - _lastMiss <= News) return;
        _word.Text = word;
        var size = _size * GameScreen.Scale * new Vector2(_word.PreferredWidth, Line * _word.FontSize);
        if (foe == null || _order.FindPlace(_word, size, foe) is not { } place) return;
        _place = place;
        Show(inGameTime: true, stayTime); // like the opening, whose sign takes its place
    }

    /// <summary>After the signs have moved.</summary>
    protected override void OnPlacing()
    {
        var self = (UiRect)Transform;
        self.ScreenPosition = _place;
        _free.Begin(); // at once: a louder word grows faster than this one could glide
        self.ScreenPosition = _place + _free.Find(UIUtils.GetScreenRect(_word), _order.FindTaken(_word));
    }
}
