using Engine.Ui;
using Talvik.Abilities;
using Talvik.Roster;

namespace Talvik.Summons;

/// <summary>What is shown of a summon wherever there are several.</summary>
public abstract class SummonCardModel(SummonAbility summon, SummonState state, Sprite? icon)
{
    public Sprite? Icon = icon;
    public string SummonName = summon.SummonModule?.SummonName ?? "";
    public ElementIconModel DamageType = new(summon.SummonModule?.DamageType);
    public int Level = summon.SummonModule?.SummonLevel ?? 0;
    public ChargeRate ChargeRate = summon.SummonModule?.ChargeRate ?? ChargeRate.Standard;
    public int PowerLevel = summon.SummonModule?.PowerLevel ?? 0;
    public bool Locked = !state.Unlocked;
    public Action? OnClicked;
    public Action? OnViewClicked;
}
