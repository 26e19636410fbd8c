using Engine.Content;
using Engine.Ui;
using Talvik.Common.UI;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// A word about a foe. It stands still beside it, where it covers nobody, and makes way for whatever the player has to read first. Where there is
/// little room it is smaller, and where there is none it is left out.
/// </summary>
public abstract class FoeWordBanner : CastBanner
{
    /// <summary>The room that a word takes, in heights of its letters.</summary>
    private const float Line = 1.4f;

    /// <summary>How large it may be, as shares of its own size.</summary>
    private static readonly float[] Sizes = [1, 0.8f, 0.62f];

    private readonly FreePlace _free = new();

    [Authored(Required = true)] private Label _word = null!;

    [Authored(Required = true)] private ReadingOrder _order = null!;

    /// <summary>How large its motion leaves it.</summary>
    [Authored] private float _size = 1;

    private Vector2 _place;

    /// <param name="stayTime">Left out, it is the usual one.</param>
    protected void Show(BaseStats? foe, string word, float? stayTime = null)
    {
        if (foe == null) return;
        _word.Text = word;
        var whole = _size * GameScreen.Scale * new Vector2(_word.PreferredWidth, Line * _word.FontSize);
        foreach (float size in Sizes)
        {
            if (_order.FindPlace(_word, size * whole, foe) is not { } place) continue;
            _place = place;
            foreach (var part in Object.Children) part.Transform.LocalScale = new Vector3(size, size, 1);
            Show(inGameTime: true, stayTime); // like the opening, whose sign takes its place
            return;
        }
        Hide();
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
