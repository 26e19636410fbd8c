using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Fight;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

/// <summary>Calls a combo by its name, near the first who is struck, and tells how many there were at once.</summary>
public sealed class ComboBanner : FoeWordBanner
{
    /// <summary>Seconds within which combos belong to one blow.</summary>
    private const float AtOnce = 0.6f;

    [Inject] private readonly CombatService _combatService = null!;

    private StatusEffectCombo? _last;
    private double _begun = double.NegativeInfinity;
    private int _count;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_combatService.OnCombo.Subscribe(news =>
        {
            if (news.Combo == _last && GameTime.Seconds - _begun < AtOnce)
            {
                Rewrite($"{news.Combo.EffectName} x{++_count}");
                return;
            }
            (_last, _begun, _count) = (news.Combo, GameTime.Seconds, 1);
            Show(news.Target, news.Combo.EffectName);
        }));
    }
}
