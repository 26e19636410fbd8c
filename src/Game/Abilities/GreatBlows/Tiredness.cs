using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Talvik.Common.Objects;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Mini-bosses are as good as beaten long before they fall: then they are out of breath and stand open once, so that the end is worth a card, and
/// comes soon: from then on any card fells them. Before that they show the best that they have, however hard they are struck, if players have read
/// of it. Nothing else shelters them.
/// </summary>
public sealed class Tiredness : Behaviour
{
    /// <summary>The share of its health at which it is out of breath.</summary>
    internal const float AsGoodAsBeaten = 0.15f;

    [Inject] private readonly CombatService _combatService = null!;

    /// <summary>Seconds for which nothing fells it before that: whoever cannot begin has lost.</summary>
    private const float Patience = 8;

    private AbilityGreatBlowChargeModule[] _parts = [];
    private BaseStats _owner = null!;
    private float _waited;
    private bool _isTired;

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnStarted() => _parts = [.. GreatBlows.TurnsOf(_owner).Where(static part => part.Holds > 0)];

    protected override void OnFrame()
    {
        ShowBestPart();
        if (_isTired || _owner.IsHeld || _owner.IsDead || _owner.HealthShare >= AsGoodAsBeaten
            || Array.IndexOf(_combatService.ActiveEnemies, _owner) < 0 || GreatBlows.WindsUp(_owner) || GreatBlows.FindOpening(_owner) != null) return;
        _isTired = true;
        _owner.FallsToCardsAt = AsGoodAsBeaten;
        GreatBlows.Tire(_owner);
    }

    /// <summary>Asked in every frame, so it uses no memory.</summary>
    private void ShowBestPart()
    {
        (_owner.Held, _owner.OwesPart) = (0, false);
        if (_owner.IsDead || _waited > Patience) return;
        foreach (var part in _parts)
        {
            _owner.Held = MathF.Max(_owner.Held, part.Holds);
            _owner.OwesPart |= part.IsOwed;
        }
        if (!_owner.IsHeld) return;
        _waited += GameTime.Delta;
        GreatBlows.CloseUp(_owner);
        foreach (var part in _parts) part.BeginIfAwaited();
    }
}
