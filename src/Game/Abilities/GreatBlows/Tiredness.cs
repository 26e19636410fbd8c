using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Talvik.Common.Objects;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Mini-bosses are as good as beaten long before they fall: then they are out of breath and stand open once, so that the end is worth a card, and
/// comes soon: from then on any card fells them. Before that they begin their second act, however hard they are struck, with enough health left to
/// play it. Only the blow that players have earned by a right answer goes deeper. Nothing else shelters them.
/// </summary>
public sealed class Tiredness : Behaviour
{
    /// <summary>The share of its health at which it is out of breath.</summary>
    internal const float AsGoodAsBeaten = 0.15f;

    /// <summary>
    /// Seconds for which nothing fells it before it has shown what is new. That begins at once, unless it is in the middle of another great blow.
    /// </summary>
    private const float Patience = 3;

    /// <summary>Seconds from the last moment of an opening in which a press still counts for it.</summary>
    private const float Blink = 0.5f;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    /// <summary>What players have read of.</summary>
    private AbilityGreatBlowChargeModule[] _parts = [];
    private BaseStats _owner = null!;
    private float _waited;
    private double _lastOpen = double.NegativeInfinity;
    private bool _isTired;

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnStarted() => _parts = [.. GreatBlows.TurnsOf(_owner).Where(static part => part.Holds > 0)];

    protected override void OnFrame()
    {
        ShowNextPart();
        if (_isTired || _owner.IsHeld || _owner.IsDead || _owner.HealthShare >= AsGoodAsBeaten
            || Array.IndexOf(_combatService.ActiveEnemies, _owner) < 0) return;
        _owner.FallsToCardsAt = AsGoodAsBeaten;
        if (GreatBlows.FindOpening(_owner) != null || GreatBlows.IsAnyWoundUp(_combatService)
            || GreatBlows.FindForetold(_combatService) != null) return; // players would be told to strike, and at once something else
        _isTired = true;
        GreatBlows.Tire(_owner, isWornOut: true);
    }

    /// <summary>Asked in every frame, so it uses no memory.</summary>
    private void ShowNextPart()
    {
        if (_parts.Length == 0) return;
        (_owner.Held, _owner.OwesPart) = (0, false);
        if (_owner.IsDead || _waited > Patience) return;
        var next = _parts[0];
        bool isBusy = false;
        foreach (var part in _parts)
        {
            _owner.OwesPart |= part.IsOwed;
            isBusy |= part.BaseAbility.Phase == AbilityPhase.Casting;
            if (part.Holds > next.Holds) next = part;
        }
        _owner.Held = isBusy || IsHitUnderWay() ? MathF.Min(next.Holds, AsGoodAsBeaten) : next.Holds; // players would strike in vain for as long
        if (!_owner.IsHeld) return;
        _waited += GameTime.Delta;
        GreatBlows.CloseUp(_owner);
        next.BeginIfAwaited();
    }

    /// <summary>Whether players are told to strike it, and can, or have just done so.</summary>
    private bool IsHitUnderWay()
    {
        var party = _partyService.LocalPlayerPartyValue;
        if (!GreatBlows.IsHitAwaited(_owner, _combatService, party)) return CardsUnderWay.Exist(party, pressedBefore: _lastOpen + Blink);
        _lastOpen = GameTime.Seconds;
        return true;
    }
}
