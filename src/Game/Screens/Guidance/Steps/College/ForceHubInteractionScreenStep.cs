using Engine.Content;
using R3;
using Talvik.Gacha;
using Talvik.Hub;
using Talvik.Potions;

namespace Talvik.Screens.Guidance;

/// <summary>Shows the way to the locker hall or the lab until it is open. For other buildings it is over at once.</summary>
public sealed class ForceHubInteractionScreenStep : AbstractCollegeStep
{
    [Authored] private HubBuilding _building;

    public override void Initialize()
    {
        base.Initialize();
        Watch(ObserveOpen(), (open, group) =>
        {
            if (open) Complete();
            else group.Add(PointAtBuilding(_building));
        });
    }

    private Observable<bool> ObserveOpen() => _building switch
    {
        HubBuilding.Gacha => Container.Resolve<GachaService>().ObserveGachaScreenModel().Select(static model => model != null),
        HubBuilding.PotionCrafting =>
            Container.Resolve<PotionCraftingService>().CreatePotionCraftingScreenModel().Select(static model => model != null),
        _ => Observable.Return(true),
    };
}
