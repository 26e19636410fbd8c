using Engine.Injection;
using Engine.Loop;
using R3;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Tells what was done about a foe. When a great blow gets through, that is the news of the moment, and nobody is praised for anything else.
/// </summary>
public abstract class PraiseBanner : FoeWordBanner
{
    /// <summary>Seconds for which it is.</summary>
    private const float News = 1.5f;

    [Inject] private protected readonly CombatService _combatService = null!;

    private double _lastMiss = double.NegativeInfinity;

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
        if (GameTime.Seconds - _lastMiss > News) Show(foe, word, stayTime);
    }
}
