using Engine.Ui;
using Talvik.Abilities;
using Talvik.Roster;

namespace Talvik.Summons;

/// <summary>A summon's card in the album.</summary>
public sealed class SummonCollectionItemModel(SummonAbility summon, SummonState state)
{
    public Sprite? Icon = summon.SummonModule?.SummonPortrait ?? summon.SummonModule?.SummonIcon;
    public string SummonName = summon.SummonModule?.SummonName ?? "";
    public ElementIconModel DamageType = new(summon.SummonModule?.DamageType);
    public int Level = summon.SummonModule?.SummonLevel ?? 0;
    public ChargeRate ChargeRate = summon.SummonModule?.ChargeRate ?? ChargeRate.Standard;
    public int PowerLevel = summon.SummonModule?.PowerLevel ?? 0;
    public bool Locked = !state.Unlocked;
    public Action? OnClicked;
    public Action? OnViewClicked;
}
