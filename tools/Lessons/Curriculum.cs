using Engine.Loop;
using R3;
using Talvik.Abilities;
using Talvik.Counters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Host;
using Talvik.Inventory;
using Talvik.Parties;
using Talvik.Player;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Settings;
using Talvik.Stats;
using Talvik.Tutorials;
using Talvik.Worlds;

namespace Lessons;

/// <summary>Takes a pupil through the lessons in their order. What hours of play would bring between two of them is given.</summary>
public static class Curriculum
{
    /// <summary>A lesson whose moment went by, as when the pupil left the fight too soon, comes again when it is earned again.</summary>
    private const int MostTries = 6;

    /// <summary>Real seconds in the courtyard after which a lesson that was earned no longer comes by itself.</summary>
    private const float Patience = 20;

    public static List<TutorialDefinition> Of(WindowlessGame game) =>
        [.. game.Service<TutorialsDatabase>().GetAllContents().OrderBy(static lesson => lesson.Index)];

    /// <summary>Plays until a lesson is done, or until something else has happened on the way there.</summary>
    public static void Learn(WindowlessGame game, Pupil pupil, string last, Func<bool>? happened = null)
    {
        foreach (string id in Of(game).Select(static lesson => lesson.Id))
        {
            for (int tries = 1; !pupil.HasLearnt(id) && !HasHappened(); tries++)
            {
                Earn(game, pupil, id, HasHappened);
                double lastBusy = GameTime.RealSeconds;
                pupil.PlayUntil(() =>
                {
                    if (!IsIdle(game, pupil)) lastBusy = GameTime.RealSeconds;
                    return HasHappened() || pupil.HasLearnt(id) || (tries < MostTries && GameTime.RealSeconds - lastBusy > Patience);
                });
            }
            if (id == last || HasHappened()) return;
        }

        bool HasHappened() => happened?.Invoke() == true;
    }

    public static void EnterFirstRealm(WindowlessGame game) => game.Service<LevelEntryService>()
        .EnterDungeon(game.Service<WorldDefinitionDatabase>().GetAllContents().MinBy(static world => world.Order)!.DungeonDefinition!);

    private static bool IsIdle(WindowlessGame game, Pupil pupil) => game.Place.Name == "scenes/hub" && pupil.Lessons.ActiveTutorial == null;

    private static void Earn(WindowlessGame game, Pupil pupil, string id, Func<bool> hasHappened)
    {
        Action? earn = id switch
        {
            "first-run" => () => EnterFirstRealm(game),
            "first-fall" => Fall,
            "lab-ready" => () => Reach(level: 3),
            "first-return" => ComeBackLater,
            "take-along" => () => Meet("rook"),
            "thirteenth-stroke" => () => Meet("rook", "kez", "juno", "dom", "corin", "marlo", "tavi", "hollis", "vex"),
            "errands" => () => Win(runs: 5),
            "heal-call" => () => Face("staring-portrait", BlowAnswer.Heal, power: 2000),
            "wait-call" => () => Face("coffin-mimic", BlowAnswer.Wait),
            "hit-call" => () => Face("candlewick", BlowAnswer.Strike),
            "choice-call" => () => Face("vulture", BlowAnswer.Either),
            "answer-call" => () => Wound("count-attendance"),
            "late-stop" => () => Fight(meanwhile: StayWell),
            "first-bolt" => Charge,
            "first-potion" => RunLow,
            "house-letter" => () => WinOnce(TrackerKeyConstants.CompleteRealmHauntedManor),
            "crypt-letter" => () => WinOnce(TrackerKeyConstants.CompleteRealmCrypt),
            "mountain-letter" => () => WinOnce(TrackerKeyConstants.CompleteRealmFrozenMountain),
            "desert-letter" => () => WinOnce(TrackerKeyConstants.CompleteRealmWildDesert),
            "desert-hour" => LookIntoTheBucket,
            "crypt-dusted" => () => ComeHome(TrackerKeyConstants.CompleteRealmCrypt, wins: 2),
            "crypt-broom" => () => ComeHome(TrackerKeyConstants.CompleteRealmCrypt, wins: 3),
            "mountain-scarves-home" => () => ComeHome(TrackerKeyConstants.CompleteRealmFrozenMountain, wins: 2),
            "mountain-steps" => () => ComeHome(TrackerKeyConstants.CompleteRealmFrozenMountain, wins: 3),
            "desert-customer" => () => ComeHome(TrackerKeyConstants.CompleteRealmWildDesert, wins: 3),
            "combos" => FightWithoutCards,
            "tower-ready" => () => Reach(level: 9),
            "landlord-on-the-way" => () => Find("clock-hour-hand"),
            "count-on-the-way" => () => Find("clock-minute-hand"),
            "madame-on-the-way" => () => Find("clock-bell"),
            "sandmaster-on-the-way" => () => Find("thirteenth-hour"),
            "crypt-open" => () => Near(TrackerKeyConstants.CompleteRealmCrypt, level: 4),
            "mountain-open" => () => Near(TrackerKeyConstants.CompleteRealmFrozenMountain, level: 7),
            "desert-open" => () => Near(TrackerKeyConstants.CompleteRealmWildDesert, level: 10),
            "house-case-1" => () => ComeHome(TrackerKeyConstants.CompleteRealmHauntedManor, wins: 7),
            "house-case-2" => () => ComeHome(TrackerKeyConstants.CompleteRealmHauntedManor, wins: 10),
            "house-case-3" => () => ComeHome(TrackerKeyConstants.CompleteRealmHauntedManor, wins: 13),
            "crypt-case-1" => () => ComeHome(TrackerKeyConstants.CompleteRealmCrypt, wins: 7),
            "crypt-case-2" => () => ComeHome(TrackerKeyConstants.CompleteRealmCrypt, wins: 10),
            "crypt-case-3" => () => ComeHome(TrackerKeyConstants.CompleteRealmCrypt, wins: 13),
            "mountain-case-1" => () => ComeHome(TrackerKeyConstants.CompleteRealmFrozenMountain, wins: 7),
            "mountain-case-2" => () => ComeHome(TrackerKeyConstants.CompleteRealmFrozenMountain, wins: 10),
            "mountain-case-3" => () => ComeHome(TrackerKeyConstants.CompleteRealmFrozenMountain, wins: 13),
            "landlord-settles" => () => ComeHome(TrackerKeyConstants.CompleteRealmHauntedManor, wins: 5),
            "count-settles" => () => ComeHome(TrackerKeyConstants.CompleteRealmCrypt, wins: 5),
            "madame-settles" => () => ComeHome(TrackerKeyConstants.CompleteRealmFrozenMountain, wins: 5),
            "summer-stars" => () => ComeHome(TrackerKeyConstants.CompleteRealmWildDesert, wins: 5),
            "summer-castle" => () => ComeHome(TrackerKeyConstants.CompleteRealmWildDesert, wins: 8),
            "summer-bus" => () => ComeHome(TrackerKeyConstants.CompleteRealmWildDesert, wins: 11),
            _ => null,
        };
        if (earn == null) return;
        do // another lesson may begin while the pupil rests
        {
            pupil.PlayUntil(() => HasCome() || IsIdle(game, pupil));
            Rest();
        }
        while (!HasCome() && !IsIdle(game, pupil));
        if (!HasCome()) earn();

        // One that was under way when the game was closed begins anew, and is not earned again.
        // On the way home from one lesson's fight another may come up.
        bool HasCome() => hasHappened() || pupil.HasLearnt(id) || pupil.Lessons.ActiveTutorial?.Id == id;

        void Rest()
        {
            double calm = GameTime.RealSeconds + 8; // long enough to leave whatever screen is open
            pupil.PlayUntil(() => HasCome() || GameTime.RealSeconds > calm);
        }

        Party EnterFirstFight()
        {
            EnterFirstRealm(game);
            var combat = game.Service<CombatService>();
            pupil.PlayUntil(() => combat.ActiveEnemies.Length > 0);
            return game.Service<IPartyService>().LocalPlayerPartyValue!;
        }

        void Fight(Action? meanwhile = null)
        {
            EnterFirstRealm(game);
            pupil.PlayUntil(() => game.Place.Name != "scenes/hub"); // or the run would seem to be over before the squad has left
            pupil.PlayUntil(() =>
            {
                meanwhile?.Invoke();
                return HasCome() || IsIdle(game, pupil);
            });
        }

        // Whoever makes combos unasked is not told of them, nor is anybody behind a fight with another lesson. No great boss falls without cards:
        // there the squad may.
        void FightWithoutCards()
        {
            Count(TrackerKeyConstants.Burst, 0);
            bool used = pupil.UsesCards;
            pupil.UsesCards = false;
            game.Service<SettingsService>().SetAutoPlayActive(false); // mischief may have switched it on
            Fight(meanwhile: () =>
            {
                if (!game.Service<CombatService>().IsOfBoss) StayWell();
            });
            pupil.UsesCards = used;
        }

        void StayWell()
        {
            foreach (var hero in game.Service<IPartyService>().LocalPlayerPartyValue?.Members ?? [])
                if (!hero.Stats.IsDead) hero.Stats.SetHealth(hero.Stats.GetMaxHealth());
        }

        // Whoever has drunk before, by whatever mischief, needs no words.
        void RunLow()
        {
            Count(TrackerKeyConstants.UsePotionAny, 0);
            foreach (var hero in EnterFirstFight().Members) hero.Stats.SetHealth(hero.Stats.GetMaxHealth() * 0.35f);
        }

        // Until all have done what the pupil pressed on the way.
        void Settle()
        {
            game.Service<SettingsService>().SetAutoPlayActive(false); // mischief may have switched it on
            game.For(2);
        }

        BaseStats Call(string foe, int power, Party party)
        {
            var called = game.Service<CombatService>().CreateEnemy(game.Asset<EnemyConfig>($"foes/{foe}"), power,
                party.Members[0].Transform.Position + new Vector3(2, 0, 0), Quaternion.Identity, parent: null, isActive: true);
            Settle();
            return called;
        }

        // A blow asks for nothing unless there are cards that are ready. Whoever has answered some before needs no words.
        void Face(string foe, BlowAnswer wanted, int power = 200)
        {
            Count(TrackerKeyConstants.AnswerBlow + wanted, 0);
            var party = EnterFirstFight();
            var maker = Call(foe, power, party);
            var blow = GreatBlows.Of(maker).First(blow => GreatBlows.AnswerTo(blow) == wanted);
            for (int i = 0; i < 2 && !HasCome(); i++) // some are explained only to players who have let one come down
            {
                foreach (var hero in party.Members)
                {
                    hero.Stats.SetHealth(hero.Stats.GetMaxHealth() * (hero == party.Members[0] ? 0.3f : 0.9f));
                    hero.AbilitySet.ActionList[1].Recharge();
                    hero.AbilitySet.ActionList[1].EnterCooldownState();
                }
                party.ModifyMana(party.MaxManaValue - party.Mana);
                blow.StartChannelling(party.Members[0].Stats);
                while (blow.Phase == AbilityPhase.Casting && !HasCome()) game.Frame();
                if (!HasCome()) game.For(2);
            }
        }

        void Charge()
        {
            foreach (var role in Enum.GetValues<CharacterRole>()) Count(TrackerKeyConstants.TriggerSuperchargeAbility + role, 0);
            foreach (var hero in EnterFirstFight().Members) hero.AbilitySet.Supercharge?.Recharge();
        }

        // Great bosses begin their second act.
        void Wound(string boss)
        {
            var party = EnterFirstFight();
            var foe = Call(boss, power: 200, party);
            foreach (var hero in party.Members) hero.AbilitySet.UsualCard!.Recharge();
            party.ModifyMana(party.MaxManaValue - party.Mana);
            foe.SetHealth(foe.GetMaxHealth() * 0.7f);
            pupil.PlayUntil(() => HasCome() || foe.IsDead || IsIdle(game, pupil));
        }

        void Fall()
        {
            // A blow may not take all at once, and the last one standing may win.
            foreach (var hero in EnterFirstFight().Members) hero.Stats.SetHealth(0);
        }

        void Meet(params string[] heroes)
        {
            foreach (string hero in heroes) game.Service<CharacterService>().FreeUnlockCharacter(game.Asset<CharacterConfig>($"characters/{hero}"));
        }

        void Find(string item) =>
            game.Service<InventoryService>().AddItem(new(game.Asset<InventoryItemDefinition>($"items/{item}"), 1), updateSave: true);

        // The pupil may have won some already, and one too many would bring the next lesson before this one.
        void Win(int runs)
        {
            var counters = game.Service<ValueTrackerService>();
            int won = counters.GetValue(TrackerKeyConstants.CompleteRealmHauntedManor);
            if (won < runs) counters.UpdateValue(TrackerKeyConstants.CompleteRealmHauntedManor, runs - won);
        }

        void WinOnce(string realm) => Count(realm, 1);

        void Count(string deed, int times)
        {
            var counters = game.Service<ValueTrackerService>();
            counters.UpdateValue(deed, times - counters.GetValue(deed));
        }

        // Some only speak if nobody else has spoken since the pupil came home, and of the realm where the pupil was last.
        void ComeHome(string realm, int wins)
        {
            Count(realm, wins);
            game.Restart();
            var last = game.Service<WorldDefinitionDatabase>().GetAllContents()
                .Find(world => realm.EndsWith(world.Name.Replace(" ", ""), StringComparison.Ordinal))!;
            game.Service<DungeonService>().SetCurrentLevel(last.DungeonDefinition, last);
        }

        void LookIntoTheBucket()
        {
            Count(TrackerKeyConstants.HearOfTheHour, 1);
            ComeHome(TrackerKeyConstants.CompleteRealmWildDesert, wins: 2);
        }

        void Near(string realm, int level)
        {
            Reach(level);
            ComeHome(realm, wins: 0);
        }

        void ComeBackLater()
        {
            Win(runs: 3);
            Reach(level: 1); // as three wins do, whatever the pupil's own runs have brought
            game.Restart(after: TimeSpan.FromHours(1)); // whoever has found the free locker by themselves has emptied it
        }

        void Reach(int level)
        {
            var player = game.Service<IPlayerService>();
            while (player.PlayerLevel < level) player.AddPlayerXp(10, updateSave: true);
        }
    }
}
