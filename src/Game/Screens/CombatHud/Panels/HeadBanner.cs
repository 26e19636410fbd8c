using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Talvik.Presentation.Cameras;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>A banner over the head of somebody who fights.</summary>
public abstract class HeadBanner : CastBanner
{
    /// <summary>Units at the upper edge that stay free.</summary>
    [Authored] private float _topMargin;

    [Inject] private readonly CameraService _cameraService = null!;

    /// <param name="halfWidth">Of the banner, in units.</param>
    /// <returns>False if the head is not in the picture.</returns>
    private protected bool TryPlace(BaseStats who, float halfWidth)
    {
        if (_cameraService.MainCamera is not { } camera || ScreenAnchor.FindOverHead(camera.View, who, _topMargin, halfWidth) is not { } place) return false;
        ((UiRect)Transform).ScreenPosition = ScreenAnchor.Clear(place, bottomMargin: 0, halfWidth);
        return true;
    }
}
