/*
 * Plays through the economy and combat of a booted game until each daily challenge has reached its
 * target, which proves that the counter texts in the assets match those the game raises. The test
 * stocks the inventory, then trains heroes, brews potions, walks the realms, fights in one of them
 * and pulls the lockers. The helpers return nothing to compare: they act on the services of the
 * one shared game, and progress is read from the challenges at the end. Training comes first,
 * because it unlocks the heroes that the later steps put into squads.
 */
using Fights;
using Talvik.Abilities;
using Talvik.Challenges;
using Talvik.Encounters;
using Talvik.Fight;
using Talvik.Gacha;
using Talvik.Generation;
using Talvik.Inventory;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.Run;
using Talvik.SkillTree;
using Talvik.Squad;
using Talvik.Stats;
using Talvik.Worlds;

namespace Game.Tests.Economy;

/// <summary>
/// A challenge names its counter by a text, which the game puts together elsewhere from the names of lockers, potions and realms.
/// </summary>
public sealed class ChallengeCounterTests
{
    /// <summary>
    /// Each name is looked up twice, under "realms/" and under "worlds/", so both assets must
    /// exist. The first one is also where the real fight takes place.
    /// </summary>
    private static readonly string[] Realms = ["haunted-house", "crypt", "frozen-mountain", "wild-desert"];

    [Fact]
    public void Every_challenge_is_finished_by_doing_what_it_asks()
    {
        using var play = Play.Boot(); // realms hold the state of a run, so this game needs assets of its own
        var challenges = play.Assets.All<DailyChallenge>().ToList();
        Assert.NotEmpty(challenges);
        // Progress must start at zero, or a challenge could pass at the end without anything here
        // having moved it.
        Assert.All(challenges, static challenge => Assert.Equal(0, challenge.Objective.ObserveProgress().Now()));
        foreach (var item in play.Assets.All<InventoryItemDefinition>())
            play.Service<InventoryService>().AddItem(new(item, 50_000), updateSave: false);

        TrainEveryHero(play);
        BrewEveryPotion(play);
        WalkEveryRealmWithEveryClique(play);
        Fight(play);
        foreach (var locker in play.Assets.All<GachaContainerDefinition>()) play.Service<GachaService>().PullGacha(locker);

        // Selecting the ids makes a failure list the challenges that were left unfinished.
        Assert.Empty(challenges.Where(static challenge => challenge.Objective.ObserveProgress().Now() < challenge.Objective.TargetValue)
            .Select(static challenge => challenge.Id));
    }

    private static void TrainEveryHero(Play play)
    {
        var heroes = play.Service<CharacterService>();
        foreach (var hero in heroes.AllCharacters)
        {
            heroes.FreeUnlockCharacter(hero);
            heroes.AddTokens(hero, 500, updateSave: false);
            // The && stops at the first refusal, and the hero's id then becomes the failure
            // message.
            Assert.True(heroes.LevelUpCharacter(hero) && heroes.LevelUpCharacter(hero) && heroes.RankUpCharacter(hero), hero.Id);
            play.Service<SkillTreeService>().UnlockNode(hero, hero.SkillTree!.BaseSkill.SkillTreeNodes[0]);
        }
    }

    private static void BrewEveryPotion(Play play)
    {
        var lab = play.Service<PotionCraftingService>();
        foreach (var recipe in play.Assets.All<PotionRecipe>())
        {
            // Every recipe goes through slot 0, so each potion has to be finished and claimed
            // before the next is started.
            lab.CraftPotion(recipe, 0);
            lab.SkipTimer(0);
            lab.ClaimSlot(0);
        }
    }

    /// <summary>Goes through the generated rooms, by every side path that does not cost a rest, without their scenes and fights.</summary>
    private static void WalkEveryRealmWithEveryClique(Play play)
    {
        var (dungeons, rooms) = (play.Service<DungeonService>(), play.Service<EncounterService>());
        foreach (var clique in play.Service<CharacterService>().AllCharacters.GroupBy(static hero => hero.StatsConfig!.Type))
            foreach (string name in Realms)
            {
                play.Service<SquadService>().SetSquadCharacters([.. clique], updateSave: false);
                // The level is read before each raise, so a realm that is already at 3 is left
                // alone, and a refused raise fails the test instead of looping forever.
                var realm = Choose(play, name);
                while (dungeons.GetDungeonState(realm).EvolutionLevel < 3) Assert.True(dungeons.DebugIncreaseRealmLevel(realm));
                dungeons.DungeonStarted(realm);
                rooms.SetEncounter(realm.Encounter, startNewEncounter: true);
                // The walk ends in a room without doors. A healing room is preferred, otherwise
                // the last unlocked door is taken: from an open, a locked and another open door,
                // the third.
                while (rooms.CurrentEncounterValue!.Transitions is [_, ..] doors)
                    rooms.SetEncounter(doors.Find(static room => room.Type == EncounterType.Healing)
                        ?? doors.FindLast(static room => !room.Locked)!, startNewEncounter: false);
                dungeons.DungeonFinished(cleared: true);
            }
    }

    /// <summary>In a real room, by the buttons. Only the waiting is left out, and the foes are kept on their feet.</summary>
    private static void Fight(Play play)
    {
        // One hero for each role, the first found, makes up the squad.
        var squad = play.Service<CharacterService>().AllCharacters.DistinctBy(static hero => hero.Role).ToList();
        play.Service<SquadService>().SetSquadCharacters(squad, updateSave: false);
        play.Service<LevelEntryService>().EnterDungeon(Choose(play, Realms[0]));
        var combat = play.Service<CombatService>();
        // Dialogue is clicked away as it appears, until the room has active enemies.
        play.WaitFor(() =>
        {
            if (play.Ui.TryFind("dialogue/continue") != null) play.Ui.Click("dialogue/continue");
            return combat.ActiveEnemies.Length > 0;
        });
        var party = play.Party();
        foreach (var fighter in combat.ActiveEnemies.Concat(party.Members.Select(static hero => hero.Stats)))
        {
            // The maximum is raised before the health is set, so that a million fits beneath it.
            fighter.AddStatModifier(Stat.MaxHealth, 1e6f, isMultiplier: false, modifyBase: false);
            fighter.SetHealth(1e6f);
        }

        for (int round = 0; round < 8; round++)
        {
            foreach (var (place, hero) in party.Members.Index())
            {
                // Single throws if a hero has no supercharge ability or more than one. Charging it
                // in every round keeps the key press from being wasted; the member at index 0
                // answers to key 1.
                hero.AbilitySet.Abilities.Single(static ability =>
                    ability.Type == AbilityType.SuperchargeAbility).ChargeModule.FullyCharge();
                play.Frame();
                play.Press($"<Keyboard>/{place + 1}");
            }
            play.For(2.5f);
        }

        // Somebody has to be down before the revive potion, which is why it comes first in the
        // list.
        party.Members[0].Stats.SetHealth(0);
        foreach (string potion in (string[])["revive", "health", "health"])
        {
            play.Equip(play.Asset<PotionItemDefinition>("items/potion-" + potion));
            // The potions follow one another within about a second, so the cooldown is cleared
            // before each use.
            party.Object.GetBelow<PartyAbilitySet>()!.ClearPotionsCooldown();
            play.Frame();
            play.Visit("potions/potion-button");
            play.For(1);
        }
    }

    private static DungeonInstanceDefinition Choose(Play play, string name)
    {
        // Besides returning the realm, this makes it the current level together with its world, so
        // call it before starting or entering the dungeon.
        var realm = play.Asset<DungeonInstanceDefinition>("realms/" + name);
        play.Service<DungeonService>().SetCurrentLevel(realm, play.Asset<WorldDefinition>("worlds/" + name));
        return realm;
    }
}
