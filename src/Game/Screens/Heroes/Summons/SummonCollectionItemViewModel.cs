using Talvik.Summons;

namespace Talvik.Screens.Heroes;

/// <summary>A summon's card in the album.</summary>
public sealed class SummonCollectionItemViewModel : SummonCardViewModel<SummonCollectionItemModel>
{
    protected override void OnStarted()
    {
        OnClick(Button, model => model.OnClicked);
        OnClick(ViewButton, model => model.OnViewClicked);
    }

    protected override void OnModelChanged()
    {
        if (Model is not { } model) return;
        Show(model.Icon, model.Locked ? "???" : model.SummonName, model.DamageType, model.PowerLevel, model.ChargeRate, model.Locked);
        Button.Enabled = model is { Locked: false, OnClicked: not null };
        ViewButton.Object.Active = !model.Locked;
    }
}
