using Engine.Content;
using R3;
using Talvik.Gacha;
using Talvik.Hub;
using Talvik.Roster;
using Talvik.SkillTree;
using Talvik.UI;

namespace Talvik.Tutorials;

/// <summary>Opens a screen of the college without asking the player, and puts away the pages to which lessons lead.</summary>
public sealed class ForceFrontendScreenNoInteractionStep : AbstractTutorialStepObjective
{
    [Authored] private FrontEndScreenType _screen;

    public override void Initialize()
    {
        base.Initialize();
        Container.Resolve<SkillTreeService>().DisplaySkillTree(null);
        Leave(Container.Resolve<CharacterService>().ObserveUpgradeScreenModel(), static page => page.OnDismissClicked);
        Leave(Container.Resolve<GachaService>().ObserveGachaScreenModel(), static hall => hall.DismissClicked);
        Container.Resolve<FrontendNavigationService>().OpenScreen(_screen);
        Complete();
    }

    private static void Leave<T>(Observable<T?> page, Func<T, Action?> way) where T : class =>
        page.Take(1).WhereNotNull().Subscribe(model => way(model)?.Invoke());
}
