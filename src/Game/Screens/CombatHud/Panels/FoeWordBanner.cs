using Engine.Content;
using Engine.Loop;
using Engine.Rendering;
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

    /// <summary>How fast it makes way for whoever comes.</summary>
    private const float Pace = 14;

    /// <summary>How large it may be, as shares of its own size.</summary>
    private static readonly float[] Sizes = [1.45f, 1, 0.8f, 0.62f];

    private readonly FreePlace _free = new();

    [Authored(Required = true)] private Label _word = null!;

    [Authored(Required = true)] private ReadingOrder _order = null!;

    /// <summary>How large its motion leaves it.</summary>
    [Authored] private float _size = 1;

    /// <summary>Whom it is about; none if there was no room for it.</summary>
    private BaseStats? _about;

    /// <summary>Where it stands, where it is going, and how large it is, in pixels.</summary>
    private Vector2 _place, _goal, _area;

    /// <summary>Which of its sizes it has. It never grows again, unless it becomes louder.</summary>
    private int _step;

    /// <summary>How large it is where there is room: it tells of the greatest moment of a fight, or of little.</summary>
    protected enum Voice
    {
        Usual,
        Loud,
        Quiet,
    }

    protected Voice Speaks
    {
        get;
        set
        {
            if (field != value) _step = 0;
            field = value;
        }
    }

    /// <param name="stayTime">Left out, it is the usual one.</param>
    protected void Show(BaseStats? foe, string word, float? stayTime = null)
    {
        if (foe == null) return;
        (_about, _step) = (null, 0);
        _word.Text = word;
        if (!FindRoom(foe))
        {
            Hide();
            return;
        }
        (_about, _place) = (foe, _goal);
        Show(inGameTime: true, stayTime); // like the opening, whose sign takes its place
    }

    /// <param name="about">Beside whom it goes on. Left out, it stays where it is.</param>
    protected void Rewrite(string word, BaseStats? about = null)
    {
        if (_about == null) return;
        _word.Text = word;
        if (about != null && FindRoom(about)) _about = about;
        Show(inGameTime: true);
    }

    /// <summary>After the signs have moved.</summary>
    protected override void OnPlacing()
    {
        var self = (UiRect)Transform;
        if (_about is { IsDestroyed: false } && _order.IsInTheWay(_word, Area.Around(_goal, _area / 2))) FindRoom(_about);
        self.ScreenPosition = _place = Vector2.Lerp(_place, _goal, MathF.Min(1, Pace * GameTime.RealDelta));
        _free.Begin(); // at once: a louder word grows faster than this one could glide
        self.ScreenPosition = _place + _free.Find(UIUtils.GetScreenRect(_word), _order.FindTaken(_word));
    }

    private int Largest => Speaks switch
    {
        Voice.Loud => 0,
        Voice.Usual => 1,
        _ => Sizes.Length - 1,
    };

    private bool FindRoom(BaseStats foe)
    {
        var whole = _size * GameScreen.Scale * new Vector2(_word.PreferredWidth, Line * _word.FontSize);
        return TryFindRoom(isNear: true) || TryFindRoom(isNear: false); // rather small than beside somebody else

        bool TryFindRoom(bool isNear)
        {
            for (int step = Math.Max(_step, Largest); step < Sizes.Length; step++)
            {
                float size = Sizes[step];
                if (_order.FindPlace(_word, size * whole, foe, isNear) is not { } place) continue;
                (_step, _goal, _area) = (step, place, size * whole);
                foreach (var part in Object.Children) part.Transform.LocalScale = new Vector3(size, size, 1);
                return true;
            }
            return false;
        }
    }
}
