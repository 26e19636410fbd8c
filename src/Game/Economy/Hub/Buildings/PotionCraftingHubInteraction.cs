/*
 * Opens potion crafting on a click once the inherited state is unlocked, and lets that service's
 * badge through WhileUnlocked only from then on.
 */
using Engine.Injection;
using R3;
using Talvik.Potions;
using Talvik.UI;

namespace Talvik.Hub;

/// <summary>The potion lab.</summary>
public sealed class PotionCraftingHubInteraction : FeatureHubInteraction
{
    [Inject] private readonly PotionCraftingService _potionCraftingService = null!;

    public override void Interact() => _potionCraftingService.ShowPotionCrafting();

    public override Observable<CtaModel> ObserveCta() => WhileUnlocked(_potionCraftingService.ObserveCtaModel());
}
