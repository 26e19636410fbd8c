using R3;

namespace Talvik.Screens.Heroes;

/// <summary>The poster that explains power.</summary>
public sealed class PowerLevelInfoPopupViewModel : Popup
{
    [Inject] private readonly SquadService _squadService = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_squadService.ObservePowerLevelInfoModel().Subscribe(model => Model = model));
    }
}
