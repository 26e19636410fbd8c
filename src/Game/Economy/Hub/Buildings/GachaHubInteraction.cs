/*
 * Turns a click on the unlocked building into the locker screen. Its badge must pass two gates,
 * the building being unlocked and no tutorial running; failing either yields an empty CtaModel.
 */
using Engine.Injection;
using R3;
using Talvik.Gacha;
using Talvik.Tutorials;
using Talvik.UI;

namespace Talvik.Hub;

/// <summary>The locker hall.</summary>
public sealed class GachaHubInteraction : FeatureHubInteraction
{
    [Inject] private readonly GachaService _gachaService = null!;
    [Inject] private readonly FtueService _ftueService = null!;

    public override void Interact() => _gachaService.ShowGachaScreen();

    public override Observable<CtaModel> ObserveCta() => WhileUnlocked(_gachaService.ObserveCtaModel())
        .CombineLatest(_ftueService.ObserveInTutorial(), static (cta, inLesson) => inLesson ? new CtaModel() : cta);
}
