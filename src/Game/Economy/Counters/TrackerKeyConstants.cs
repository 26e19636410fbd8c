/*
 * Gives features and challenge objectives the same spelling for the counters of
 * ValueTrackerService. That service creates a counter for whatever name it is asked for, so a
 * misspelled one raises no error and simply stays apart at 0. The saved game holds the values of
 * these constants, not their C# names: a constant can be renamed freely, but a changed value
 * starts again from 0 and leaves the old count behind. The list is not complete, as Remarks, for
 * one, builds names of its own.
 */
namespace Talvik.Counters;

/// <summary>The names of the counters. The first group holds the pieces from which features build names while the game runs.</summary>
public static class TrackerKeyConstants
{
    /// <summary>
    /// The key of an objective for which none was chosen, and also an ending: "levelUp" and "Any"
    /// together spell LevelUpAny.
    /// </summary>
    public const string Any = "Any";
    /// <summary>
    /// A piece and its ending are joined without a separator, and case matters, so the ending has
    /// to begin with a capital to match the names below.
    /// </summary>
    public const string LevelUp = "levelUp";
    public const string RankUp = "rankUp";
    public const string TriggerSuperchargeAbility = "triggerSuperchargeAbility";
    public const string OpenLocker = "openLocker";
    public const string MissNewcomer = "missNewcomer";
    public const string FindLocker = "findLocker";
    public const string SpendCurrency = "spendCurrency";
    public const string CraftPotion = "craftPotion";
    public const string UsePotion = "usePotion";
    public const string CompleteRealm = "completeRealm";
    public const string CompleteRoom = "completeRoom";
    /// <summary>
    /// TrackSquadTypes appends a number and the name of the heroes' type. Three Nerds and two
    /// Rebels raise the counters ending in 1Nerds, 2Nerds, 3Nerds, 1Rebels and 2Rebels by one each.
    /// </summary>
    public const string CompleteRealmWithSquad = "completeRealmWith";
    public const string HearTalk = "hearTalk";
    /// <summary>
    /// Built from HearTalk, so that a change of the piece carries over to this name.
    /// </summary>
    public const string HearOfTheHour = HearTalk + "dialogues/desert-bucket";
    public const string MeetFoe = "meetFoe";
    public const string SeeSkill = "seeSkill";
    public const string OfferFind = "offerFind";
    public const string RunsWithFinds = "runsWithFinds";
    /// <summary>
    /// A whole name rather than a piece. ClaimAll raises it by the number of challenges claimed,
    /// not when they are completed. It is not reset for a new week, which subtracts its own start
    /// instead: 12 at the start and 15 now make a progress of 3.
    /// </summary>
    public const string CompleteDailyChallenge = "completeDailyChallenge";
    public const string AnswerBlow = "answerBlow";
    public const string Burst = "burst";

    /// <summary>
    /// The service adds nothing up between counters. An update raises just the one it names, so
    /// this grows only when it is named itself, not along with those below.
    /// </summary>
    public const string LevelUpAny = "levelUpAny";
    public const string LevelUpAthletes = "levelUpAthletes";
    public const string LevelUpMusicians = "levelUpMusicians";
    public const string LevelUpNerds = "levelUpNerds";
    public const string LevelUpRebels = "levelUpRebels";
    public const string LevelUpEpic = "levelUpEpic";
    public const string LevelUpLegendary = "levelUpLegendary";
    public const string LevelUpRare = "levelUpRare";
    public const string LevelUpTank = "levelUpTank";
    public const string LevelUpHealer = "levelUpHealer";
    public const string LevelUpDPS = "levelUpDPS";

    public const string RankUpAny = "rankUpAny";
    public const string RankUpAthletes = "rankUpAthletes";
    public const string RankUpMusicians = "rankUpMusicians";
    public const string RankUpNerds = "rankUpNerds";
    public const string RankUpRebels = "rankUpRebels";
    public const string RankUpEpic = "rankUpEpic";
    public const string RankUpLegendary = "rankUpLegendary";
    public const string RankUpRare = "rankUpRare";
    public const string RankUpTank = "rankUpTank";
    /// <summary>
    /// The value has a capital H like the other endings, and the value is what finds the counter.
    /// </summary>
    public const string RankUphealer = "rankUpHealer";
    public const string RankUpDPS = "rankUpDPS";

    public const string TriggerSuperchargeAbilityTank = "triggerSuperchargeAbilityTank";
    public const string TriggerSuperchargeAbilityHealer = "triggerSuperchargeAbilityHealer";
    public const string TriggerSuperchargeAbilityDPS = "triggerSuperchargeAbilityDPS";

    public const string OpenLockerAny = "openLockerAny";
    /// <summary>
    /// The ending carries the word Locker itself, so it appears twice in the value.
    /// </summary>
    public const string OpenAthleteLocker = "openLockerAthleteLocker";
    public const string OpenRebelLocker = "openLockerRebelLocker";
    public const string OpenNerdLocker = "openLockerNerdLocker";
    public const string OpenMusicianLocker = "openLockerMusicianLocker";
    public const string OpenStarLocker = "openLockerStarLocker";
    public const string OpenPotionLocker = "openLockerPotionLocker";

    /// <summary>
    /// The endings of this group differ from the constants' names: coins are SoftCurrency, gems
    /// HardCurrency, and the diplomas SpecialCurrency_1 to _3 by rising rarity.
    /// </summary>
    public const string SpendCoins = "spendCurrencySoftCurrency";
    public const string SpendGems = "spendCurrencyHardCurrency";
    public const string SpendRareDiploma = "spendCurrencySpecialCurrency_1";
    public const string SpendEpicDiploma = "spendCurrencySpecialCurrency_2";
    public const string SpendLegendaryDiploma = "spendCurrencySpecialCurrency_3";

    public const string CraftPotionAny = "craftPotionAny";
    public const string CraftHealthPotion = "craftPotionHealthPotion";
    public const string CraftRevivePotion = "craftPotionRevivePotion";
    /// <summary>
    /// Only white space is taken out of a key, so the hyphen is part of the name and has to be
    /// there when the name is built.
    /// </summary>
    public const string CraftAttackUpPotion = "craftPotionAttack-Up";
    public const string CraftProtectPotion = "craftPotionProtectPotion";

    public const string UsePotionAny = "usePotionAny";
    public const string UseHealthPotion = "usePotionHealthPotion";
    public const string UseRevivePotion = "usePotionRevivePotion";
    public const string UseAttackUpPotion = "usePotionAttack-Up";
    public const string UseProtectPotion = "usePotionProtectPotion";

    /// <summary>
    /// TrackSquadTypes does not touch this group; it raises only the names that begin with
    /// completeRealmWith.
    /// </summary>
    public const string CompleteRealmAny = "completeRealmAny";
    /// <summary>
    /// The value ends in HauntedHouse, so a name built with HauntedManor would lead to another
    /// counter.
    /// </summary>
    public const string CompleteRealmHauntedManor = "completeRealmHauntedHouse";
    public const string CompleteRealmCrypt = "completeRealmCrypt";
    public const string CompleteRealmFrozenMountain = "completeRealmFrozenMountain";
    public const string CompleteRealmWildDesert = "completeRealmWildDesert";

    public const string CompleteRoomMiniBoss = "completeRoomMiniBoss";
    public const string CompleteRoomTreasure = "completeRoomTreasure";
    public const string CompleteRoomHealing = "completeRoomHealing";

    /// <summary>
    /// The type's name is appended unchanged, hence the plural after 1. The number means at least
    /// so many: a squad with three Athletes raises this one and the next two, so an objective needs
    /// to watch only one counter.
    /// </summary>
    public const string CompleteRealmWith1Athlete = "completeRealmWith1Athletes";
    public const string CompleteRealmWith2Athletes = "completeRealmWith2Athletes";
    public const string CompleteRealmWith3Athletes = "completeRealmWith3Athletes";
    public const string CompleteRealmWith4Athletes = "completeRealmWith4Athletes";
    public const string CompleteRealmWith5Athletes = "completeRealmWith5Athletes";
    public const string CompleteRealmWith1Musician = "completeRealmWith1Musicians";
    public const string CompleteRealmWith2Musicians = "completeRealmWith2Musicians";
    public const string CompleteRealmWith3Musicians = "completeRealmWith3Musicians";
    public const string CompleteRealmWith4Musicians = "completeRealmWith4Musicians";
    public const string CompleteRealmWith5Musicians = "completeRealmWith5Musicians";
    public const string CompleteRealmWith1Nerd = "completeRealmWith1Nerds";
    public const string CompleteRealmWith2Nerds = "completeRealmWith2Nerds";
    public const string CompleteRealmWith3Nerds = "completeRealmWith3Nerds";
    public const string CompleteRealmWith4Nerds = "completeRealmWith4Nerds";
    public const string CompleteRealmWith5Nerds = "completeRealmWith5Nerds";
    public const string CompleteRealmWith1Rebels = "completeRealmWith1Rebels";
    public const string CompleteRealmWith2Rebels = "completeRealmWith2Rebels";
    public const string CompleteRealmWith3Rebels = "completeRealmWith3Rebels";
    public const string CompleteRealmWith4Rebels = "completeRealmWith4Rebels";
    /// <summary>
    /// TrackSquadTypes does not stop at five; a sixth hero of one type would raise a counter that
    /// has no constant here.
    /// </summary>
    public const string CompleteRealmWith5Rebels = "completeRealmWith5Rebels";
}
