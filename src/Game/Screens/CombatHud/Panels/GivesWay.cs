/*
 * Sets a canvas group's opacity each frame from what its rectangle overlaps on the screen.
 * HidesSomebody tests active enemies and spawned characters and so picks the opacity to glide
 * towards; HidesSign tests the signs and overrides the glide with 0. Only the alpha carries over
 * between frames.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Rendering;
using Engine.Ui;
using Talvik.Common.UI;
using Talvik.Fight;
using Talvik.Presentation.Cameras;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Lets the player look through a part of the interface while somebody who fights stands behind it. Where a sign tells what to do, it is gone at
/// once.
/// </summary>
public sealed class GivesWay : UiBehaviour
{
    private const float Pace = 12;

    [Authored(Required = true)] private CanvasGroup _canvasGroup = null!;

    /// <summary>The opacity that is left.</summary>
    [Authored] private float _least = 0.3f;

    /// <summary>Has the signs.</summary>
    [Authored] private ReadingOrder? _order;

    [Inject] private readonly CameraService _cameraService = null!;
    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly CharacterService _characterService = null!;

    protected override void OnStarted() => _order?.Add(Rect);

    protected override void OnFrame()
    {
        // Without a main camera no fighter can be placed on the screen, so the opacity stays as it
        // was, even over a sign.
        if (_cameraService.MainCamera is not { } camera) return;
        float wanted = HidesSomebody(camera.View) ? _least : 1;
        // The exponential keeps the glide independent of the frame rate: at 60 frames a second, 1
        // - e^(-12/60) closes about 0.18 of the gap per frame. Once a sign has gone, it glides up
        // from 0.
        _canvasGroup.Alpha = HidesSign() ? 0 : float.Lerp(_canvasGroup.Alpha, wanted, 1 - MathF.Exp(-Pace * GameTime.RealDelta));
    }

    private bool HidesSign()
    {
        if (_order == null) return false;
        var self = UIUtils.GetScreenRect(Rect);
        foreach (var sign in _order.FindSigns())
            if (!self.Shared(sign).IsEmpty) return true;
        return false;
    }

    private bool HidesSomebody(CameraView view)
    {
        foreach (var foe in _combatService.ActiveEnemies)
            if (Hides(foe, view)) return true;
        foreach (var hero in _characterService.SpawnedCharacters)
            if (Hides(hero.Stats, view)) return true;
        return false;
    }

    /// <summary>Nobody misses feet.</summary>
    private bool Hides(BaseStats fighter, CameraView view)
    {
        var (foot, head) = (fighter.Transform.Position, fighter.HealthBarPosition.Position);
        // With feet at height 0 and the head at 2, the heights tested are 2, 1.4 and 0.8; one
        // inside the rectangle is enough.
        return Covers(head) || Covers(Vector3.Lerp(foot, head, 0.7f)) || Covers(Vector3.Lerp(foot, head, 0.4f));

        bool Covers(Vector3 place) => Rect.Contains(view.ToScreen(place).AsVector2());
    }
}
