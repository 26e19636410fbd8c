/*
 * Turns each loss of health into a worse relationship with whoever caused it, using the two
 * components looked up at creation and a subscription made at start.
 */
using Engine.Objects;
using R3;
using Talvik.Characters.Stats;
using Talvik.Common.Objects;

namespace Talvik.Allegiance;

/// <summary>Bears a grudge against everybody who hurts its owner.</summary>
public sealed class DamageRelationshipWhenHurt : Behaviour
{
    private AssignedAllegiance _assignedAllegiance = null!;
    private BaseStats _stats = null!;

    protected override void OnCreated()
    {
        var componentCache = EntityComponentCache.CreateCache(this);
        _assignedAllegiance = componentCache.GetCachedComponent<AssignedAllegiance>()!;
        _stats = componentCache.GetCachedComponent<BaseStats>()!;
    }

    protected override void OnStarted() => Keep(_stats.OnHealthChanged.Subscribe(change =>
    {
        // Healing has a positive delta and is passed over, as is damage whose source names no
        // entity.
        if (change.Delta < 0 && change.Source.Entity is { } attacker) _assignedAllegiance.DamageRelationshipWith(attacker.Object);
    }));
}
