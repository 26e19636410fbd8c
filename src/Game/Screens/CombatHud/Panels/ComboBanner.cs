using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Tells near the first who is struck what a press has done to how many: what it has burst, with the word that its card had and what all of them lost
/// by it, or else whom it has made dizzy.
/// </summary>
public sealed class ComboBanner : FoeWordBanner
{
    /// <summary>Seconds within which all belongs to one press.</summary>
    private const float AtOnce = 0.6f;

    /// <summary>The praise for a stopped blow, which is read first.</summary>
    [Authored(Required = true)] private SceneObject _praise = null!;

    [Inject] private readonly CombatService _combatService = null!;

    private StatusEffectCombo? _combo;
    private double _begun = double.NegativeInfinity;
    private int _bursts, _dizzy;
    private float _sum;

    private string Words => _combo == null ? Times("Dizzy", _dizzy) : Times(_combo.EffectName, _bursts) + (_sum > 0 ? $": {NumberTexts.Up(_sum)}" : "");

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_combatService.OnMadeDizzy
            .Where(static news => news.By.Type.IsUsualCard() && !news.Target.IsPlayer() && news.By.AbilitySource.Stats?.IsPlayer() == true)
            .Subscribe(news => Count(news.Target, combo: null)));
        Keep(_combatService.OnCombo.Where(news => news.Combo.RequiredElementalType == null)
            .Subscribe(news => Count(news.Target, news.Combo)));
        Keep(_combatService.OnHealthChanged.Where(static change => change.Source.IsCombo).Subscribe(change =>
        {
            _sum -= change.UncappedDelta;
            if (_combo != null) Rewrite(Words);
        }));
    }

    private static string Times(string word, int count) => count > 1 ? $"{word} x{count}" : word;

    private void Count(BaseStats target, StatusEffectCombo? combo)
    {
        bool isNew = GameTime.Seconds - _begun >= AtOnce;
        if (isNew) (_combo, _begun, _bursts, _dizzy, _sum) = (null, GameTime.Seconds, 0, 0, 0);
        _combo ??= combo;
        if (combo == null) _dizzy++;
        else _bursts++;
        if (isNew) Call(target, _begun).Detach();
        else Rewrite(Words);
    }

    /// <summary>One for which another has come meanwhile is left out. Whoever was stopped is dizzy anyway.</summary>
    private async Task Call(BaseStats target, double begun)
    {
        await Wait.NextFrame();
        if (IsDestroyed || (_praise.Active && _combo == null)) return;
        await Wait.Until(() => IsDestroyed || !_praise.Active);
        if (!IsDestroyed && !target.IsDestroyed && begun == _begun) Show(target, Words);
    }
}
