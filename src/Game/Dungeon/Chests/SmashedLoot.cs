using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Inventory;
using Talvik.Stats;

namespace Talvik.Chests;

/// <summary>Throws out loot, as the chest beside it does, once the thing that it belongs to was smashed. It may also break by itself.</summary>
public sealed class SmashedLoot : Offer
{
    /// <summary>How much larger the thing looks each time that its loot has doubled, and how quickly it gets there.</summary>
    private const float Growth = 0.2f, GrowthRate = 6;

    [Authored] private List<ItemQuantity> _loot = [];

    /// <summary>How often it doubles while the thing winds up its leave.</summary>
    [Authored(Min = 0)] private int _doubles;

    private BaseStats? _thing;
    private int _doubled;
    private float _size = 1;

    /// <summary>What was thrown out. Nothing before.</summary>
    public IReadOnlyList<ItemQuantity> Smashed { get; private set; } = [];

    /// <summary>Such as "100 coins".</summary>
    public override string Name => Loot is [{ Item.InventoryItem: { } item, Quantity: var quantity }, ..]
        ? $"{quantity} {item.NameOf(quantity).ToLowerInvariant()}" : "";

    public override string Lost => $"Gone with {Name}!";

    private List<ItemQuantity> Loot => _doubled == 0 ? _loot : _loot.ConvertAll(item => item with { Quantity = item.Quantity << _doubled });

    protected override void OnCreated()
    {
        _thing = Object.GetAbove<BaseStats>();
        _thing?.HoldsLoot = true;
    }

    protected override void OnStarted()
    {
        if (_thing == null || Object.Get<EncounterChest>() is not { } chest) return;
        Keep(_thing.OnHealthChanged.Where(static change => change.IsFelled).Take(1).Subscribe(_ =>
        {
            Smashed = Loot;
            chest.SpawnItems([.. Smashed], isShown: false).Detach();
        }));
    }

    protected override void OnFrame()
    {
        if (_doubles == 0 || _thing is not { IsDead: false } thing) return;
        if (GreatBlows.FindSoonest(thing) is { } leave)
            _doubled = Math.Clamp((int)((1 - leave.RemainingCharge / leave.CastTime) * (_doubles + 1)), _doubled, _doubles);
        float size = float.Lerp(_size, 1 + Growth * _doubled, 1 - MathF.Exp(-GrowthRate * GameTime.Delta));
        Transform.LocalScale *= size / _size;
        _size = size;
    }
}
