using Engine.Content;
using R3;
using Talvik.Gacha;
using Talvik.Hub;
using Talvik.Potions;
using Talvik.UI;

namespace Talvik.Screens.Guidance;

/// <summary>Shows the way to the locker hall or the lab until it is open. For other buildings it is over at once.</summary>
public sealed class ForceHubInteractionScreenStep : AbstractCollegeStep
{
    [Authored] private HubBuilding _building;

    internal override bool KnowsTheWay => true;

    public override void Initialize()
    {
        base.Initialize();
        Watch(ObserveOpen().CombineLatest(Frontend.ObserveActiveScreen(), static (open, screen) => (open, screen)), (now, group) =>
        {
            if (now.open) Complete();
            else group.Add(now.screen == FrontEndScreenType.Hub ? PointAtBuilding(_building) : PointAtTab(FrontEndScreenType.Hub));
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
