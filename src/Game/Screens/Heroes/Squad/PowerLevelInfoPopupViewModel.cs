using Engine.Injection;
using R3;
using Talvik.Squad;
using Talvik.UI;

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
