using Engine.Objects;
using R3;
using Talvik.Stats;

namespace Talvik.Allegiance;

/// <summary>Worsens its owner's attitude towards each fighter who damages the owner.</summary>
public sealed class DamageRelationshipWhenHurt : Behaviour
{
    protected override void OnStarted()
    {
        var allegiance = Object.Get<AssignedAllegiance>()!;
        Keep(Object.Get<BaseStats>()!.OnHealthChanged.Subscribe(change =>
        {
            if (change.Delta < 0 && change.Source.Entity is { } attacker) allegiance.DamageRelationshipWith(attacker.Object);
        }));
    }
}
