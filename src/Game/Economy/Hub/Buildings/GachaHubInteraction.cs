using R3;

namespace Talvik.Hub;

/// <summary>The locker hall.</summary>
public sealed class GachaHubInteraction : FeatureHubInteraction
{
    [Inject] private readonly GachaService _gachaService = null!;
    [Inject] private readonly FtueService _ftueService = null!;

    public override void Interact() => _gachaService.ShowGachaScreen();

    public override Observable<CtaModel> ObserveCta() => WhileUnlocked(_gachaService.ObserveCtaModel())
        .CombineLatest(_ftueService.ObserveActiveTutorial(), static (cta, tutorial) => tutorial == null ? cta : new CtaModel());
}
