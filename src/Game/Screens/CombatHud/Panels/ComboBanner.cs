using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Fight;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Calls a combo by its name, near the first who is struck, and tells how many there were at once. The first of each kind in a run also tells who has
/// made it from what.
/// </summary>
public sealed class ComboBanner : FoeWordBanner
{
    /// <summary>Seconds within which combos belong to one blow.</summary>
    private const float AtOnce = 0.6f;

    /// <summary>Seconds for which a cause is told: that takes longer to read than a name.</summary>
    private const float CauseTime = 2.6f;

    [Inject] private readonly CombatService _combatService = null!;

    private readonly HashSet<StatusEffectCombo> _known = [];
    private StatusEffectCombo? _last;
    private string _words = "";
    private double _begun = double.NegativeInfinity;
    private int _count;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_combatService.OnCombo.Subscribe(news =>
        {
            if (news.Combo == _last && GameTime.Seconds - _begun < AtOnce)
            {
                Rewrite($"{_words} x{++_count}");
                return;
            }
            (_last, _begun, _count) = (news.Combo, GameTime.Seconds, 1);
            bool isNew = _known.Add(news.Combo);
            _words = isNew ? $"{news.Combo.Cause} + {news.By.Name}: {news.Combo.EffectName}" : news.Combo.EffectName;
            Show(news.Target, _words, isNew ? CauseTime : null);
        }));
    }
}
