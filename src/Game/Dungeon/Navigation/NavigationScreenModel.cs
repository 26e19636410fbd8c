using Engine.Ui;
using Talvik.Encounters;
using Talvik.Generation;
using Talvik.Roster;

namespace Talvik.Navigation;

/// <summary>The choice of doors. A hero comments on one room: the first of a side path, else the first there is.</summary>
public sealed class NavigationScreenModel
{
    /// <summary>The player has never been on a path of that room's theme.</summary>
    public bool NewTheme;

    /// <summary>What there is to say about that theme alone, if anything.</summary>
    public string? NewThemeRemark;
    public bool NextRoomLocked;

    /// <summary>The realm level, counted from 0, that opens the room.</summary>
    public int? NextRoomUnlockLevel;
    public EncounterType? NextRoomType;

    /// <summary>Who had better rest, while behind some door a fight waits.</summary>
    public string? HurtName;

    /// <summary>Said in place of every other comment, unless it is empty.</summary>
    public string? NavigationTextOverride;
    public List<NavigationButtonModel> NavigationButtons = [];
    public Sprite? CharacterSprite;
    public string CharacterName;

    /// <summary>Auto-play chooses a door when a countdown has run out.</summary>
    public bool UseCountdown;
    public Action? CountdownCompleted;

    public NavigationScreenModel(DungeonThemeService themeService, List<EncounterConfig?> rooms, CharacterConfig? speaker,
        string? textOverride, bool useCountdown)
    {
        var room = rooms.Find(static room => room is { IsBranch: true }) ?? rooms.Find(static room => room != null);
        NewTheme = room?.Theme is { } theme && !themeService.GetThemeState(theme).Explored;
        NewThemeRemark = room?.Theme?.FirstRemark;
        (NextRoomLocked, NextRoomUnlockLevel, NextRoomType) = (room?.Locked ?? false, room?.EvolutionLevelRequired, room?.Type);
        (CharacterSprite, CharacterName) = (speaker?.Icon, speaker?.Name ?? "");
        (NavigationTextOverride, UseCountdown) = (textOverride, useCountdown);
    }
}
