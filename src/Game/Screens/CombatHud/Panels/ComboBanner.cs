using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

/// <summary>Calls a combo by its name, near the first who is struck, and tells how many there were at once.</summary>
public sealed class ComboBanner : FoeWordBanner
{
    /// <summary>Seconds within which combos belong to one blow.</summary>
    private const float AtOnce = 0.6f;

    /// <summary>The praise for a stopped blow, which is read first.</summary>
    [Authored(Required = true)] private SceneObject _praise = null!;

    [Inject] private readonly CombatService _combatService = null!;

    private StatusEffectCombo? _last;
    private double _begun = double.NegativeInfinity;
    private int _count;

    private string Words => _count > 1 ? $"{_last!.EffectName} x{_count}" : _last!.EffectName;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_combatService.OnCombo.Subscribe(news =>
        {
            if (news.Combo == _last && GameTime.Seconds - _begun < AtOnce)
            {
                _count++;
                Rewrite(Words);
                return;
            }
            (_last, _begun, _count) = (news.Combo, GameTime.Seconds, 1);
            Call(news.Combo, news.Target).Detach();
        }));
    }

    /// <summary>The name of a combo for which another one has come meanwhile is left out.</summary>
    private async Task Call(StatusEffectCombo combo, BaseStats target)
    {
        await Wait.NextFrame();
        await Wait.Until(() => IsDestroyed || !_praise.Active);
        if (!IsDestroyed && !target.IsDestroyed && combo == _last) Show(target, Words);
    }
}
