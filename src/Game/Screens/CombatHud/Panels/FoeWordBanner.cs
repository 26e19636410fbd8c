using Engine.Content;
using Engine.Loop;
using Engine.Ui;
using Talvik.Common.UI;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>A word over a foe that makes way for whatever the player has to read first.</summary>
public abstract class FoeWordBanner : HeadBanner
{
    /// <summary>In units, of what bursts behind the word. Some words are wider.</summary>
    private const float HalfBurst = 95;

    private readonly FreePlace _free = new();

    [Authored(Required = true)] private Label _word = null!;

    [Authored(Required = true)] private ReadingOrder _order = null!;

    /// <summary>How large its motion leaves it.</summary>
    [Authored] private float _size = 1;

    private Vector2 _place;

    /// <summary>After the signs have moved.</summary>
    protected override void OnEnabled() => GameLoop.Current.On(FramePhase.Revealing, MakeWay);

    protected override void OnDisabled() => GameLoop.Current.Off(FramePhase.Revealing, MakeWay);

    protected void Show(BaseStats? foe, string word)
    {
        _word.Text = word;
        if (foe == null || !TryPlace(foe, MathF.Max(HalfBurst, _word.PreferredWidth / 2) * _size)) return;
        _place = ((UiRect)Transform).ScreenPosition;
        _free.Begin();
        Show(inGameTime: true); // like the opening, whose sign takes its place
    }

    private void MakeWay()
    {
        var self = (UiRect)Transform;
        self.ScreenPosition = _place;
        self.ScreenPosition = _place + _free.Find(UIUtils.GetScreenRect(_word), _order.FindTaken(_word));
    }
}
