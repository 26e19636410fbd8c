using Engine.Objects;
using R3;
using Talvik.Common.Objects;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>A foe whom nothing makes dizzy behind a shield. Whoever breaks that while it winds up a great blow stops the blow.</summary>
public sealed class Barricade : Behaviour
{
    private BaseStats _owner = null!;

    /// <summary>Whether the shield breaks at this moment, and with that its owner's great blow.</summary>
    public bool IsBreaking { get; private set; }

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnStarted()
    {
        Keep(_owner.ObserveShield.Pairwise().Where(static shield => shield is { Previous: > 0, Current: <= 0 }).Subscribe(_ => DropBlow()));
        // or nothing would stop the next one
        foreach (var blow in GreatBlows.Of(_owner).Where(GreatBlows.PutsUpShield))
            Keep(GreatBlows.ObserveEnd(blow, AbilityPhase.InProgress).Subscribe(_ => _owner.ModifyShield(-_owner.Shield)));
    }

    private void DropBlow()
    {
        if (GreatBlows.FindSoonest(_owner) is not { } blow) return;
        IsBreaking = true;
        blow.Cancel();
        IsBreaking = false;
        if (_owner.IsThing) BreakApart(_owner);
    }

    /// <summary>A thing has only one moment: whatever broke its shield has smashed it.</summary>
    internal static void BreakApart(BaseStats thing) => thing.ModifyHealth(new HealthChangedSource
    {
        Delta = -thing.GetMaxHealth(),
        IgnoreDefence = true,
        IgnoreEvasion = true,
        DrawText = false,
        PlayHitVFX = false,
    });
}
