/*
 * Pins the exact text of a save file by reading a sample that fills the parts of SaveData and
 * writing it back. The sample is the contract: renaming, reordering or retyping a saved field
 * makes the two texts differ. An intended change to the format therefore needs a way to read older
 * files, not just a new sample.
 */
using Talvik.Files;
using Talvik.Roster;
using Talvik.Saves;

namespace Game.Tests.App;

/// <summary>
/// The sample holds the forms that are easy to alter by accident: enums as numbers, whole floats as
/// 1.0, null and empty lists written out, unset dates as year 1 without a Z, and letters such as ë
/// unescaped. The time offset means minus one day, 2 hours, 3 minutes and 4.5 seconds, with seven
/// decimals.
/// </summary>
public class SaveFormatTests
{
    /// <summary>Players' files have this form; a change here loses their progress.</summary>
    private const string Text = """
        {"enabled":true,"version":1,"installTime":"2030-01-02T03:04:05.06Z",
        "player":{"name":"Zoë \"Z\"","level":3,"xp":40,"levelRewardsClaimed":[1,2]},
        "hub":{"unlockedBuildings":["potionLab"]},
        "characters":{"characterStates":[{"configId":"bruna","unlocked":true,"level":2,"rank":1,"tokens":5,"hasHealthValue":true,"health":1.0}],
        "characterSorting":{"sortOption":3,"reverseSort":true}},
        "skillTrees":{"skillTreeStates":[{"baseSkill":{"unlockedAbilities":[true]},"branches":[{"unlockedAbilities":[false,true]}],
        "superchargeModifiers":{"unlockedAbilities":[]},"remainingSkillPoints":2,"configId":"bruna"}]},
        "squad":{"currentSquadMembers":["bruna"]},
        "summons":{"currentSummon":"00000000-0000-0000-0000-000000000000",
        "summonStates":[{"id":"0a0b0c0d-0001-0002-0304-05060708090a","unlocked":true,"seen":false}]},
        "inventory":{"inventoryCategories":[{"type":4,"items":[{"id":"slime","quantity":9}]}]},
        "gacha":{"freeRechargeTime":"0001-01-01T00:00:00"},
        "dungeon":{"dungeonStates":[{"id":"crypt","attempts":1,"timesCompleted":2,"evolutionLevel":3,"lastSeenEvolutionLevel":null,"questProgress":0.25,"newQuest":true}]},
        "themes":{"themeStates":[{"id":"attic","seen":true,"explored":false}]},
        "worlds":{"worldStates":[{"id":"w1","locked":false}]},
        "settings":{"audioVolume":1.0,"musicVolume":0.5,"effectsVolume":0.0,"vibrationEnabled":true,"autoPlayActive":false,"gameSpeed":2.0,"batterySaverEnabled":false},
        "tutorials":{"currentTutorial":null,"completedTutorials":["first-steps"]},
        "potions":{"equippedPotions":["potions/health",""],"drunkPotions":[]},
        "potionCrafting":{"unlockedRecipes":{"Recipe One":true},
        "potionSlots":[{"unlocked":true,"potionId":"","brewingStarted":"0001-01-01T00:00:00","brewingFinished":"0001-01-01T00:00:00"}]},
        "dailyReward":{"currentDay":4,"lastRewardClaimed":"2030-01-02T00:00:00Z"},
        "valueTracker":{"values":{"spendCurrencyitems/coin":12}},
        "debugTime":{"timeOffset":"-1.02:03:04.5000000"},
        "dailyChallengeSaveData":{"challenges":[{"id":"c1","startValue":1,"claimed":true}],"startTime":"2030-01-02T00:00:00Z","lastSeen":"2030-01-02T00:00:00Z","currentDay":1},
        "weeklyChallenge":{"startValue":5,"startTime":"2030-01-02T00:00:00Z","claimed":[true,false]},"musicTurns":[3,0,1]}
        """;

    [Fact]
    public void Saves_keep_their_form()
    {
        // The line breaks only make the sample readable. The serialiser writes a single line, so
        // they have to go before comparing.
        string text = Text.ReplaceLineEndings("");
        var json = new JSONService();
        var save = json.Deserialise<SaveData>(text)!;
        // Compared as text and not as JSON, so the order of the fields counts too.
        Assert.Equal(text, json.SerialiseString(save));
        // The round trip alone would miss these. A sort option of 3 is written back as 3 even if
        // the enum's members have changed places, so its meaning is checked by name, and the
        // install time must be read as UTC.
        Assert.Equal((CharacterSortOption.Name, DateTimeKind.Utc),
            (save.Characters!.CharacterSorting!.SortOption, save.InstallTime!.Value.Kind));
    }
}
