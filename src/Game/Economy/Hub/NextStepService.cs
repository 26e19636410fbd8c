using R3;
using Talvik.Gacha;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.Squad;
using Talvik.Tutorials;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Hub;

/// <summary>
/// Decides what calls the player in the courtyard: one thing at a time, in words on one button. Badges would say the same again, so they are
/// silent until nothing is left to say.
/// </summary>
public sealed class NextStepService(WorldSelectionService worldSelectionService, FtueService ftueService, IPlayerService playerService,
    HubService hubService, GachaService gachaService, PotionCraftingService potionCraftingService, SquadService squadService,
    CharacterService characterService)
{
    /// <summary>What others wait with: a quest's reward, or a story. It goes before all steps.</summary>
    public Observable<Invitation?> ObserveInvitation() => worldSelectionService.ObserveInvitation();

    /// <summary>First whatever can be fetched, then who can grow with it. None during lessons, or when nothing is left but to play.</summary>
    public Observable<Invitation?> ObserveNextStep() => Observable.CombineLatest(
        ObserveInvitation(), ftueService.ObserveInTutorial(), playerService.ObservePlayerNameplateModel(clickable: true),
        ObserveCall(HubBuilding.Gacha, gachaService.ObserveCtaModel()),
        ObserveCall(HubBuilding.PotionCrafting, potionCraftingService.ObserveCtaModel()), squadService.ObserveWhoCanGrow(),
        hubService.ObserveBuildingState(HubBuilding.Gacha),
        (invitation, inLesson, player, lockers, lab, growing, hall) => invitation != null || inLesson ? null
            : ftueService.IsBeforeFirstRun ? growing != null ? InviteToGrow(growing) : null
            : player is { Cta.Visible: true, OnClicked: { } showLevels } ? new Invitation("Claim level reward", showLevels)
            : lockers.Visible ? InviteToLockers()
            : lab.Count > 0 ? new Invitation("Fetch your potion", potionCraftingService.FetchPotions)
            : hall == HubInteractionState.ReadyToUnlock ? InviteToHall()
            : growing != null ? InviteToGrow(growing)
            : null);

    /// <summary>Whether the button says something, so that badges need not.</summary>
    public Observable<bool> ObserveCalling() =>
        ObserveInvitation().CombineLatest(ObserveNextStep(), static (invitation, step) => (invitation ?? step) != null);

    private Invitation InviteToGrow(CharacterConfig hero) => new(characterService.TellGrowth(hero), () => characterService.ShowNextGrowth(hero));

    private Invitation InviteToHall() =>
        new("Open Locker Hall", () => hubService.GetHubInteration(HubBuilding.Gacha)?.StartInteraction());

    private Invitation InviteToLockers() => new("Open a locker", gachaService.ShowGachaScreen);

    private Observable<CtaModel> ObserveCall(HubBuilding building, Observable<CtaModel> badge) =>
        badge.CombineLatest(hubService.ObserveBuildingUnlocked(building), static (cta, isOpen) => isOpen ? cta : new CtaModel());
}
