using Engine.Ui;
using R3;
using Talvik.Chests;
using Talvik.Encounters;
using Talvik.Generation;
using Talvik.Rewards;

namespace Talvik.Navigation;

public delegate void OnNavigationButtonClicked();

/// <summary>One path of the door choice. Name and picture are those of its most important room.</summary>
public sealed class NavigationButtonModel
{
    public bool IsBranch, HasQuest, IsRightAligned;
    public string ThemeName;
    public Sprite? ThemeImage, ThemeLockedImage;
    public bool Locked;

    /// <summary>The player has never been on a path of this theme.</summary>
    public bool FirstTimeUnlocked;

    /// <summary>The realm level that opens the door, counted from 0.</summary>
    public int? RealmLevelRequired;

    /// <summary>What the path's chests hold, rarest first.</summary>
    public List<Loot> GuaranteedLoot;
    public List<Room> Rooms;

    /// <summary>Power of the path's strongest room.</summary>
    public int PowerLevel;

    /// <summary>No fight waits there, so there is nothing that could be hard.</summary>
    public bool IsPeaceful;

    /// <summary>It comes back to the room behind the main way's door: whoever takes it has a fight more before them.</summary>
    public bool ComesBack;

    /// <summary>The kind of room behind the main way's door, if whoever takes this way never meets one.</summary>
    public EncounterType? MissedRoom;

    /// <summary>It leads past the only room of the realm's quest.</summary>
    public bool MissesQuest;

    /// <summary>It heals now, and therefore no more before the end of the run, as the main way would.</summary>
    public bool RestsEarly;

    /// <summary>How many rooms further on this way heals: 1 is the next one. None if it no longer does.</summary>
    public int? RoomsToRest;

    /// <summary>Somebody's supercharge is not full yet.</summary>
    public bool CanCharge;

    /// <summary>The player can pick something there: see <see cref="Finds"/>.</summary>
    public bool HasFinds;

    /// <summary>Power of the party.</summary>
    public int CurrentPowerLevel;
    public OnNavigationButtonClicked? OnClicked;

    public NavigationButtonModel(List<EncounterConfig> path, int partyPower, RewardIconAssets iconAssets, DungeonThemeService themeService)
    {
        IsBranch = path.Exists(static room => room.IsBranch);
        Locked = path.Exists(static room => room.Locked);
        HasQuest = path.Exists(static room => room.IsQuestRoom);
        RealmLevelRequired = path.FindLast(static room => room.EvolutionLevelRequired != null)?.EvolutionLevelRequired;
        PowerLevel = path.Select(static room => room.ThreatLevel).Append(0).Max();
        HasFinds = path.Exists(static room => room.HasFinds);
        IsPeaceful = path.TrueForAll(static room => room.IsPeaceful);
        CurrentPowerLevel = partyPower;
        Rooms = path.ConvertAll(static room => new Room(room.Type, room.IsPeaceful));

        var theme = path.MaxBy(static room => Priority(room.Type))?.Theme;
        (ThemeName, ThemeImage, ThemeLockedImage) = (theme?.Name ?? "", theme?.Background, theme?.LockedBackground);
        FirstTimeUnlocked = theme != null && !themeService.GetThemeState(theme).Explored;

        GuaranteedLoot = [.. path.Where(static room => room.HasReward).SelectMany(static room => room.EncounterReward.Loot ?? [])
            .Select(static loot => loot.Item).Distinct().OrderByDescending(item => item.GetRarity(iconAssets)?.Order ?? -1)
            .Select(item => new Loot(item.GetIcon(iconAssets), item.GetRarity(iconAssets)?.RewardFrame))];
    }

    private static int Priority(EncounterType type) => type switch
    {
        EncounterType.Combat => 0,
        EncounterType.Narrative => 1,
        EncounterType.Healing => 2,
        EncounterType.Treasure => 3,
        EncounterType.MiniBoss => 4,
        EncounterType.Boss => 5,
        _ => -1,
    };

    public readonly record struct Loot(Sprite? Icon, Sprite? Background);

    public readonly record struct Room(EncounterType RoomType, bool IsPeaceful);
}
