using Engine.Content;
using Engine.Ui;
using Talvik.Common.UI;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// A word about a foe. It stands still beside it, where it covers least of those who fight, and makes way for whatever the player has to read first.
/// </summary>
public abstract class FoeWordBanner : CastBanner
{
    /// <summary>The room that a word takes, in heights of its letters.</summary>
    private const float Line = 1.4f;

    private readonly FreePlace _free = new();

    [Authored(Required = true)] private Label _word = null!;

    [Authored(Required = true)] private ReadingOrder _order = null!;

    /// <summary>How large its motion leaves it.</summary>
    [Authored] private float _size = 1;

    private Vector2 _place;

    /// <param name="stayTime">Left out, it is the usual one.</param>
    protected void Show(BaseStats? foe, string word, float? stayTime = null)
    {
        _word.Text = word;
        var size = _size * GameScreen.Scale * new Vector2(_word.PreferredWidth, Line * _word.FontSize);
        if (foe == null || _order.FindPlace(_word, size, foe) is not { } place) return;
        _place = place;
        Show(inGameTime: true, stayTime); // like the opening, whose sign takes its place
    }

    /// <summary>It stays where it is.</summary>
    protected void Rewrite(string word)
    {
        _word.Text = word;
        Show(inGameTime: true);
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
