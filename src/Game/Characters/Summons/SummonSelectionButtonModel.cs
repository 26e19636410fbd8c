using Engine.Ui;
using Talvik.Abilities;
using Talvik.Roster;

namespace Talvik.Summons;

/// <summary>A summon among those that can be chosen.</summary>
public sealed class SummonSelectionButtonModel(SummonAbility summon, SummonState state)
{
    public Sprite? Icon = summon.SummonModule?.SummonIcon;
    public string SummonName = summon.SummonModule?.SummonName ?? "";
    public ElementIconModel DamageType = new(summon.SummonModule?.DamageType);
    public int Level = summon.SummonModule?.SummonLevel ?? 0;
    public ChargeRate ChargeRate = summon.SummonModule?.ChargeRate ?? ChargeRate.Standard;
    public int PowerLevel = summon.SummonModule?.PowerLevel ?? 0;
    public bool Equipped;
    public bool Locked = !state.Unlocked;
    public bool New = state.IsNew;
    public Action? OnClicked;
    public Action? OnViewClicked;
}
