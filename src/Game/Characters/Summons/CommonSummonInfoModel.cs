using Engine.Ui;
using Talvik.Abilities;

namespace Talvik.Summons;

// STAND-IN: the details of a summon
public sealed class CommonSummonInfoModel(SummonAbility summon)
{
    public string Name = summon.SummonModule?.SummonName ?? "";
    public Action<UiRect>? OnElementClicked;
}
