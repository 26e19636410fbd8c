using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Common.Text;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Tells near the first who is struck what a press has burst, with the word that its card had: on how many foes, and what all of them lost by it.
/// </summary>
public sealed class ComboBanner : FoeWordBanner
{
    /// <summary>Seconds within which combos belong to one blow.</summary>
    private const float AtOnce = 0.6f;

    /// <summary>The praise for a stopped blow, which is read first.</summary>
    [Authored(Required = true)] private SceneObject _praise = null!;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly PracticeService _practiceService = null!;

    private StatusEffectCombo? _last;
    private double _begun = double.NegativeInfinity;
    private int _count;
    private float _sum;

    private string Words => (_count > 1 ? $"{_last!.EffectName} x{_count}" : _last!.EffectName) + (_sum > 0 ? $": {NumberTexts.Up(_sum)}" : "");

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_combatService.OnCombo.Where(news => news.Combo.RequiredElementalType == null && _practiceService.KnowsCombos).Subscribe(news =>
        {
            if (GameTime.Seconds - _begun < AtOnce)
            {
                _count++;
                Rewrite(Words);
                return;
            }
            (_last, _begun, _count, _sum) = (news.Combo, GameTime.Seconds, 1, 0);
            Call(news.Combo, news.Target).Detach();
        }));
        Keep(_combatService.OnHealthChanged.Where(static change => change.Source.IsCombo).Subscribe(change =>
        {
            _sum -= change.UncappedDelta;
            if (_last != null) Rewrite(Words);
        }));
    }

    /// <summary>One for which another has come meanwhile is left out.</summary>
    private async Task Call(StatusEffectCombo combo, BaseStats target)
    {
        await Wait.NextFrame();
        await Wait.Until(() => IsDestroyed || !_praise.Active);
        if (!IsDestroyed && !target.IsDestroyed && combo == _last) Show(target, Words);
    }
}
