using Engine.Content;
using Engine.Ui;
using Engine.Values;

namespace Talvik.Encounters;

/// <summary>How rooms look on the map, over doors and on the buttons of paths.</summary>
public sealed class EncounterAssetConfig : Asset
{
    /// <summary>Colours of rooms on the map.</summary>
    [Authored] private Colour _mainPathColour, _branchPathColour, _lockedPathColour;

    /// <summary>Frame and marker of every room on the main path.</summary>
    [Authored] private Sprite? _mainButtonFrame, _mainMarker;
    [Authored] private Colour _mainColour;

    /// <summary>Frame and marker of every locked room.</summary>
    [Authored] private Sprite? _lockedButtonFrame, _lockedMarker;
    [Authored] private Colour _lockedColour;

    /// <summary>The look of each type of room on an open side path.</summary>
    [Authored] private EncounterAssets _combat, _treasure, _guardedTreasure, _boss, _miniboss, _healing, _narrative;

    /// <summary>Stands for a room that heals.</summary>
    public Sprite? RestIcon => _healing.Icon;

    public EncounterAssets GetEncounterAssets(EncounterType type, bool isPeaceful, bool locked, bool isBranch)
    {
        var assets = type switch
        {
            EncounterType.Treasure => isPeaceful ? _treasure : _guardedTreasure,
            EncounterType.Boss => _boss,
            EncounterType.MiniBoss => _miniboss,
            EncounterType.Healing => _healing,
            EncounterType.Narrative => _narrative,
            _ => _combat,
        };
        if (locked) return assets with { ButtonFrame = _lockedButtonFrame, Colour = _lockedColour, Marker = _lockedMarker };
        return isBranch ? assets : assets with { ButtonFrame = _mainButtonFrame, Colour = _mainColour, Marker = _mainMarker };
    }

    public Colour GetPathColour(bool locked, bool isBranch) => locked ? _lockedPathColour : isBranch ? _branchPathColour : _mainPathColour;
}

/// <summary>The look of one type of room.</summary>
public record struct EncounterAssets
{
    public Sprite? Icon;
    public Sprite? ButtonFrame;
    public Colour Colour;

    /// <summary>Whether the map shows marker and icon.</summary>
    public bool ShowMarker;

    /// <summary>The ground behind the icon.</summary>
    public Sprite? Marker;
}
