/*
 * Draws one cell of the map from its model. EncounterMap copies the prefab and sets Model,
 * whereupon OnModelChanged redraws the room's box with its icons and then the six pieces of path.
 * Each redraw sets all of these anew, so nothing stays from an earlier model. ShowRoom is handed
 * the cell, while ShowPath reads Model itself and therefore must run only after the null check.
 */
using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Ui;
using Engine.Values;
using Talvik.Encounters;
using Talvik.Map;
using Talvik.UI;

namespace Talvik.Screens.Run;

/// <summary>One cell of the run's map.</summary>
public sealed class EncounterMapNode : AbstractViewModel<EncounterMapNodeModel>
{
    /// <summary>The room's box, in the colour of its path.</summary>
    [Authored(Required = true)] private Image _nodeIcon = null!;

    /// <summary>Holds the icon of the room's type.</summary>
    [Authored(Required = true)] private SceneObject _marker = null!;
    [Authored(Required = true)] private Image _markerIcon = null!;
    [Authored(Required = true)] private SceneObject _lockIcon = null!, _questIcon = null!, _completedIcon = null!;
    [Authored(Required = true)] private SceneObject _occupiedIcon = null!, _hiddenIcon = null!;

    /// <summary>The pieces of path that leave the cell's middle.</summary>
    [Authored] private Image? _upPath, _downPath, _topLeftPath, _topRightPath, _bottomLeftPath, _bottomRightPath;

    /// <summary>Colour of visited rooms and walked paths.</summary>
    [Authored] private Colour _completeColour = new(0, 1, 0);
    [Authored] private Colour _incompletePathColor = new(0.5f, 0.5f, 0.5f);
    [Authored] private Colour _revealedNodeColor = new(0, 1, 1);
    [Authored] private Colour _lockedIconTint = Colour.White;

    [Inject] private readonly EncounterAssetConfig _encounterAssetConfig = null!;

    protected override void OnModelChanged()
    {
        if (Model is not { } cell) return;
        ShowRoom(cell, cell.Config);
        ShowPath(_upPath, EncounterPathDirection.Up);
        ShowPath(_downPath, EncounterPathDirection.Down);
        ShowPath(_topLeftPath, EncounterPathDirection.TopLeft);
        ShowPath(_topRightPath, EncounterPathDirection.TopRight);
        ShowPath(_bottomLeftPath, EncounterPathDirection.BottomLeft);
        ShowPath(_bottomRightPath, EncounterPathDirection.BottomRight);
    }

    private void ShowRoom(EncounterMapNodeModel cell, EncounterConfig? room)
    {
        // A cell without a room has no config to look up, so it gets default assets.
        var assets = room == null ? default : _encounterAssetConfig.GetEncounterAssets(room.Type, room.IsPeaceful, room.Locked, room.IsBranch);
        // The room's type and quest stay out of sight where the party stands, and while the room
        // is only revealed or hidden.
        bool showsContents = !cell.Occupied && cell.State is not (EncounterMapElementState.Revealed or EncounterMapElementState.Hidden);
        _nodeIcon.Object.Active = cell.State is not (EncounterMapElementState.Path or EncounterMapElementState.Hidden);
        // The state goes before the config: a completed room that is also locked takes the
        // complete colour, not that of its path.
        _nodeIcon.Colour = cell.State switch
        {
            EncounterMapElementState.Revealed => _revealedNodeColor,
            EncounterMapElementState.Complete => _completeColour,
            _ => room == null ? default : _encounterAssetConfig.GetPathColour(room.Locked, room.IsBranch),
        };
        _marker.Active = showsContents && assets.ShowMarker;
        _markerIcon.Sprite = assets.Icon;
        _lockIcon.Active = room is { Locked: true };
        // Reads back what was just set on the lock, so the lock must come first.
        _markerIcon.Colour = _lockIcon.Active ? _lockedIconTint : Colour.White;
        _questIcon.Active = showsContents && cell.HasQuest;
        _completedIcon.Active = cell is { State: EncounterMapElementState.Complete, Occupied: false }; // they may have just come in
        _occupiedIcon.Active = cell.Occupied;
        _hiddenIcon.Active = cell.State == EncounterMapElementState.Revealed;
    }

    private void ShowPath(Image? piece, EncounterPathDirection direction)
    {
        if (piece == null) return;
        // A direction missing from the model counts as Path, which hides its piece. With only Up
        // (Complete) and TopLeft (Revealed) listed, Up shows in the complete colour, TopLeft in
        // the incomplete one, and the other four vanish.
        var state = Model!.Paths.Find(path => path.Direction == direction)?.State ?? EncounterMapElementState.Path;
        piece.Object.Active = state != EncounterMapElementState.Path;
        piece.Colour = state == EncounterMapElementState.Complete ? _completeColour : _incompletePathColor;
    }
}
