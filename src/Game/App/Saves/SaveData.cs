using System.Text.Json.Serialization;
using Talvik.Challenges;
using Talvik.Counters;
using Talvik.DailyRewards;
using Talvik.Gacha;
using Talvik.Generation;
using Talvik.Hub;
using Talvik.Inventory;
using Talvik.Player;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Settings;
using Talvik.SkillTree;
using Talvik.Squad;
using Talvik.Summons;
using Talvik.Time;
using Talvik.Tutorials;
using Talvik.Worlds;

namespace Talvik.Saves;

/// <summary>
/// All that is kept of a player's game, with one record for each service that has something to keep. Whatever is absent leaves its
/// service as in a new game. These records are the file's form: the name and place of every field are fixed.
/// </summary>
public sealed class SaveData
{
    /// <summary>Whether this save counts when the game starts again.</summary>
    public bool Enabled = true;
    public int Version;

    /// <summary>When the game was first started with this save.</summary>
    public DateTime? InstallTime;

    public PlayerSaveData? Player;
    public HubSaveData? Hub;
    public CharacterSaveData? Characters;
    public SkillTreeSaveData? SkillTrees;
    public SquadSaveData? Squad;
    public SummonSaveData? Summons;
    public InventorySaveData? Inventory;
    public GachaSaveData? Gacha;
    public DungeonSaveData? Dungeon;
    public ThemeSaveData? Themes;
    public WorldsSaveData? Worlds;
    public SettingsSaveData? Settings;
    public TutorialsSaveData? Tutorials;
    [JsonPropertyName("potions")] public PotionsSaveData? PotionsSaveData;
    [JsonPropertyName("potionCrafting")] public PotionCraftingSaveData? PotionCraftingSaveData;
    public DailyRewardSaveData? DailyReward;
    public ValueTrackerSaveData? ValueTracker;

    /// <summary>Only written by builds that are not for presentation.</summary>
    [JsonPropertyName("debugTime")] public DebugTimeSaveData? DebugTimeSaveData;

    /// <summary>Absent while no day's challenges have been chosen.</summary>
    [JsonPropertyName("dailyChallengeSaveData")] public DailyChallengeSetSaveData? DailyChallenges;
    public WeeklyChallengeSaveData? WeeklyChallenge;

    /// <summary>How often each place in the lists of music has begun where several pieces take turns.</summary>
    public int[]? MusicTurns;
}
