using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Chests;
using Talvik.Presentation.Cameras;

namespace Talvik.Screens.CombatHud;

/// <summary>What a chest makes ready flies to the button that will use it.</summary>
public sealed partial class CombatCharacterPanelLayout
{
    /// <summary>Metres from the camera to the point behind a button where a find ends its flight.</summary>
    private const float FindDepth = 100;

    [Authored(Required = true)] private UiRect _summon = null!;

    [Inject] private readonly ChestService _chestService = null!;
    [Inject] private readonly CameraService _cameraService = null!;

    private Vector3 FindInWorld(Ability ready)
    {
        int hero = Array.IndexOf(_partyService.LocalPlayerPartyValue?.Members ?? [], ready.AbilitySource.Character);
        var button = hero >= 0 && _spawnedViewModels[hero].Button is { } card ? (UiRect)card.Transform : _summon;
        return _cameraService.MainCamera!.View.ToRay(new Vector2(button.Centre.X, button.Centre.Y)).At(FindDepth);
    }
}
