using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Inventory;
using Talvik.Stats;

namespace Talvik.Chests;

/// <summary>Throws out loot, as the chest beside it does, once the thing that it belongs to was smashed. It may also break by itself.</summary>
public sealed class SmashedLoot : Behaviour
{
    [Authored] private List<ItemQuantity> _loot = [];

    /// <summary>What was thrown out. Nothing before.</summary>
    public IReadOnlyList<ItemQuantity> Smashed { get; private set; } = [];

    /// <summary>What there is to win, or to lose, such as "100 coins".</summary>
    private string Prize => _loot is [{ Item.InventoryItem: { } item, Quantity: var quantity }, ..]
        ? $"{quantity} {item.NameOf(quantity).ToLowerInvariant()}" : "";

    /// <summary>What players get if they smash in time whatever makes this blow. None if that only spares them.</summary>
    public static string? PrizeOf(Ability blow) => blow.AbilitySource.Stats?.Object.GetBelow<SmashedLoot>(withInactive: true)?.Prize;

    protected override void OnStarted()
    {
        if (Object.GetAbove<BaseStats>() is not { } thing || Object.Get<EncounterChest>() is not { } chest) return;
        Keep(thing.OnHealthChanged.Where(static change => change.Target.IsDead && change.Source.Maker != change.Target).Take(1)
            .Subscribe(_ =>
            {
                Smashed = _loot;
                chest.SpawnItems(_loot, isShown: false).Detach();
            }));
    }
}
