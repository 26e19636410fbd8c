using Engine.Content;
using Engine.Ui;
using Engine.Values;
using Talvik.Abilities;
using Talvik.Cutscenes;
using Talvik.Roster;

namespace Talvik.Summons;

/// <summary>The details of a summon, as its info screen and the screen of a newly won one show them.</summary>
public sealed class CommonSummonInfoModel(SummonAbility summon)
{
    public string SummonName = summon.SummonModule?.SummonName ?? "";
    public SummonTypeModel SummonType = new(summon.SummonModule?.SummonType);

    /// <summary>The figure of the summon's cutscene, if it has one.</summary>
    public Template? SummonPrefab = (summon.CutsceneModule?.CutsceneData as SummonCutsceneData)?.SummonTemplate;
    public int PowerLevel = summon.SummonModule?.PowerLevel ?? 0;
    public string RarityName = summon.SummonModule?.Rarity?.Name ?? "";
    public Colour RarityColour = summon.SummonModule?.Rarity?.Colour ?? Colour.White;

    /// <summary>Counted from 0.</summary>
    public int Level = summon.SummonModule?.SummonLevel ?? 0;
    public ElementIconModel DamageType = new(summon.SummonModule?.DamageType);
    public Sprite? AbilityIcon = summon.Icon;
    public string AbilityName = summon.Name;
    public string AbilityDescription = summon.Description;
    public ChargeRate ChargeRate = summon.SummonModule?.ChargeRate ?? ChargeRate.Standard;

    /// <summary>Is given the clicked button, for the clique's tooltip.</summary>
    public Action<UiRect>? OnElementClicked;
}
