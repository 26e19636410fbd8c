using Engine.Injection;
using Engine.Objects;
using Talvik.Common.Objects;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Mini-bosses are as good as beaten long before they fall: then they are out of breath and stand open once, so that the end is worth a card, and
/// comes soon: from then on any card fells them. Nothing shelters them: whoever strikes hard enough has won.
/// </summary>
public sealed class Tiredness : Behaviour
{
    /// <summary>The share of its health at which it is out of breath.</summary>
    internal const float AsGoodAsBeaten = 0.15f;

    [Inject] private readonly CombatService _combatService = null!;

    private BaseStats _owner = null!;
    private bool _isTired;

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnFrame()
    {
        if (_isTired || _owner.IsDead || _owner.HealthShare >= AsGoodAsBeaten || Array.IndexOf(_combatService.ActiveEnemies, _owner) < 0
            || GreatBlows.WindsUp(_owner) || GreatBlows.FindOpening(_owner) != null) return;
        _isTired = true;
        _owner.FallsToCardsAt = AsGoodAsBeaten;
        GreatBlows.Tire(_owner);
    }
}
