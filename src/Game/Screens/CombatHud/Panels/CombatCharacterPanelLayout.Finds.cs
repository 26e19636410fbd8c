using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Talvik.Chests;
using Talvik.Entities;
using Talvik.Presentation.Cameras;

namespace Talvik.Screens.CombatHud;

/// <summary>What a chest holds for a hero flies to their card.</summary>
public sealed partial class CombatCharacterPanelLayout
{
    /// <summary>Metres from the camera to the point behind a button where a find ends its flight.</summary>
    private const float FindDepth = 100;

    [Authored(Required = true)] private UiRect _summon = null!;

    [Inject] private readonly ChestService _chestService = null!;
    [Inject] private readonly CameraService _cameraService = null!;

    private Vector3 FindInWorld(Character? helped)
    {
        int hero = Array.IndexOf(_partyService.LocalPlayerPartyValue?.Members ?? [], helped);
        var button = hero >= 0 && _spawnedViewModels[hero].Button is { } card ? (UiRect)card.Transform : _summon;
        return _cameraService.MainCamera!.View.ToRay(new Vector2(button.Centre.X, button.Centre.Y)).At(FindDepth);
    }
}
