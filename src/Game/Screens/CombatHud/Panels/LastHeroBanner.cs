using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Presentation.Cameras;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Says over the last hero who stands that there is one more chance, and moves along with them. While a great blow asks for an answer it waits:
/// nobody reads two things at once.
/// </summary>
public sealed class LastHeroBanner : CastBanner
{
    private const float HalfWidth = 120;

    /// <summary>Units at the upper edge that stay free.</summary>
    [Authored] private float _topMargin;

    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly LastHeroService _lastHeroService = null!;

    private Character? _hero;
    private bool _isToldOf;

    protected override void OnStarted()
    {
        base.OnStarted();
        // One blow may fell the last two, one after the other.
        Keep(_lastHeroService.ObserveLast.DelayFrame(1).Subscribe(hero =>
        {
            (_hero, _isToldOf) = (hero, false);
            Tell();
        }));
        Keep(GreatBlows.ObservePhases(_combatService, GreatBlows.Of).Subscribe(_ => Tell()));
    }

    protected override void OnPlacing()
    {
        if (_hero is { IsDestroyed: false }) TryPlace(_hero.Stats);
    }

    private void Tell()
    {
        if (GreatBlows.IsAnyWoundUp(_combatService))
        {
            if (Object.Active) Hide();
            return;
        }
        if (_isToldOf || _hero is not { IsDestroyed: false, Stats.IsDead: false } || !TryPlace(_hero.Stats)) return;
        _isToldOf = true;
        Show(inGameTime: true);
    }

    /// <returns>False if the hero is not in the picture.</returns>
    private bool TryPlace(BaseStats hero)
    {
        if (_cameraService.MainCamera is not { } camera || ScreenAnchor.FindOverHead(camera.View, hero, _topMargin, HalfWidth) is not { } place)
            return false;
        ((UiRect)Transform).ScreenPosition = ScreenAnchor.Clear(place, bottomMargin: 0, HalfWidth);
        return true;
    }
}
