using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Ui;
using R3;
using Talvik.Fight;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

/// <summary>Calls a combo by its name, under that of the card that set it off, and tells how many there were at once.</summary>
public sealed class ComboBanner : CastBanner
{
    /// <summary>Seconds within which combos belong to one blow.</summary>
    private const float AtOnce = 0.6f;

    [Authored(Required = true)] private Label _word = null!;

    [Inject] private readonly CombatService _combatService = null!;

    private StatusEffectCombo? _last;
    private double _begun = double.NegativeInfinity;
    private int _count;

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
            Show(inGameTime: true);
        }));
    }
}
