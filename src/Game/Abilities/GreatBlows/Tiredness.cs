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

    /// <summary>
    /// Seconds for which nothing fells it before it has shown its best. That begins at once, unless it is in the middle of another great blow.
    /// </summary>
    private const float Patience = 3;

    [Inject] private readonly CombatService _combatService = null!;

    /// <summary>What players have read of, the best last.</summary>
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
            || Array.IndexOf(_combatService.ActiveEnemies, _owner) < 0) return;
        _owner.FallsToCardsAt = AsGoodAsBeaten;
        if (GreatBlows.FindOpening(_owner) != null || GreatBlows.IsAnyWoundUp(_combatService)
            || GreatBlows.FindForetold(_combatService) != null) return; // players would be told to strike, and at once something else
        _isTired = true;
        GreatBlows.Tire(_owner);
    }

    /// <summary>Asked in every frame, so it uses no memory.</summary>
    private void ShowBestPart()
    {
        if (_parts is not [.., var best]) return;
        (_owner.Held, _owner.OwesPart) = (0, false);
        if (_owner.IsDead || _waited > Patience) return;
        _owner.Held = best.Holds;
        foreach (var part in _parts) _owner.OwesPart |= part.IsOwed;
        if (!_owner.IsHeld) return;
        _waited += GameTime.Delta;
        GreatBlows.CloseUp(_owner);
        best.BeginIfAwaited();
    }
}
