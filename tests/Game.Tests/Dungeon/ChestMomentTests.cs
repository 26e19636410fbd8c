/*
 * Plays dungeon rooms with a squad of five to check what comes out of fights and treasure rooms.
 * Enter builds the room, and the tests then wait for game conditions with a time limit. The
 * earlier tests watch loot pieces, animations and the chest's contents, while the later ones
 * mostly ask Finds.In directly for the choices in a treasure room that they build themselves.
 * Those calls depend on two sets: the names offered so far in this run, and a test for names known
 * from the run before.
 */
using Engine.Content;
using Engine.Figures;
using Engine.Sound;
using Engine.Ui;
using Talvik.Chests;
using Talvik.Counters;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Inventory;
using Talvik.Loot;
using Talvik.Navigation;
using Talvik.Rewards;
using Talvik.Roster;
using Talvik.Saves;
using Talvik.Screens.Rewards;
using Talvik.SkillTree;
using Talvik.Squad;
using Talvik.Stats;
using Talvik.Time;
using Talvik.Treats;

namespace Game.Tests.Dungeon;

/// <summary>What a fight leaves to the squad has a moment of its own, and what got away is no reason to cheer.</summary>
public class ChestMomentTests
{
    /// <summary>With what the end of the run pays, and tokens for a rank. Small change flies out of a plain one without a card.</summary>
    [Theory]
    [InlineData("golden", 4)]
    [InlineData("wooden", 3)]
    public void The_squad_looks_into_a_chest_until_all_that_is_worth_it_was_read(string chestKind, int cards)
    {
        // Both rows put the same three items into the chest, so the expected number of cards
        // differs only because of the kind of chest.
        using var play = Enter(chest: chestKind, loot: ["coin", "level-notes", "gem"]);
        play.Until(() => Loot().Count > 0, seconds: 20);
        play.For(1.5f);
        Assert.Equal(cards, Loot().Count(static piece => piece.Object.Find("cards/holder")!.Active));
        // Two flags that differ mean that exactly one is on: a piece shows either its card or its
        // plain body, and never both or neither.
        Assert.All(Loot(), static piece => Assert.NotEqual(piece.Object.Find("cards/holder")!.Active, piece.Object.Find("body")!.Active));
        // The party must still be at the chest while cards are up. Only afterwards, within 3
        // seconds, may it reach the end node.
        Assert.NotEqual(PartyNodeType.End, play.Service<NavigationService>().ActivePartyNode!.NodeType);
        var chest = play.Loop.Scenes.FindAll<EncounterChest>().Single().Transform.Position;
        // A dot product above 0.8 allows about 37 degrees between where a hero faces and where the
        // chest stands.
        Assert.All(play.Party().Members, hero => Assert.True(
            Vector3.Dot(Vector3.Normalize(chest - hero.Transform.Position), hero.Transform.Forward) > 0.8f, $"{hero.Config.Name} looks elsewhere"));
        play.Until(() => play.Service<NavigationService>().ActivePartyNode!.NodeType == PartyNodeType.End, seconds: 3);

        List<EncounterLoot> Loot() => [.. play.Loop.Scenes.FindAll<EncounterLoot>()];
    }

    /// <summary>Everything else is in the bag by then.</summary>
    [Fact]
    public void A_great_boss_keeps_a_heros_tokens_for_last_and_nothing_hangs_beside_them()
    {
        using var play = Enter(chest: "boss", loot: ["coin", "gem"]);
        var room = play.Service<EncounterService>().CurrentEncounterValue!;
        // The tokens go to the front of the list, so they cannot come last merely because they
        // were added last. Their number, 8, is what Shows looks for as "+8".
        room.EncounterReward.Loot!.Insert(0, new ItemQuantity(play.Student("juno"), 8));
        var heroes = play.Service<CharacterService>();
        // Loops over a copy, so that the loop does not depend on what the rank change does to the
        // list.
        foreach (var hero in heroes.UnlockedCharacters.ToArray()) heroes.DebugModifyCharacterRank(hero, 1); // nobody's next rank is near
        EncounterLoot? prize = null;
        play.Until(() => (prize = play.Loop.Scenes.FindAll<EncounterLoot>().FirstOrDefault(Shows)) != null, seconds: 30);
        // When the tokens are first seen, they must be the only loot piece left in the scene.
        Assert.Equal([prize!], play.Loop.Scenes.FindAll<EncounterLoot>());
        var bag = play.Service<ChestService>();
        var carried = bag.CurrentLoot.Select(static loot => loot.Item.InventoryItem?.ItemName).ToHashSet();
        // Only asks that coins and gems are among the contents, as the run may pay other things
        // too. Loot without an inventory item gives a null name, hence the nullable strings.
        Assert.Superset(new HashSet<string?> { "Coins", "Gems" }, carried);
        play.Until(() => bag.CurrentLoot.Exists(static loot => loot.Item.Character?.Name == "Juno"), seconds: 8);

        static bool Shows(EncounterLoot piece) => piece.Object.GetAllBelow<Label>().Any(static label => label.Text == "+8");
    }

    /// <summary>The fanfare of its prize sounded in the courtyard, and the party walked on through a room that was gone.</summary>
    [Theory]
    [InlineData("boss")]
    [InlineData("golden")]
    public void Nothing_comes_of_a_chest_before_which_the_run_was_given_up(string chestKind)
    {
        using var play = Enter(chest: chestKind, loot: ["coin", "gem"]);
        // Waits until some loot is on show, so that the run is given up in the middle of the
        // chest's moment and not before it.
        play.Until(() => play.Service<ChestService>().ObserveShownLoot.Now() != null, seconds: 30);
        var way = play.Service<NavigationService>();
        // Remembers the node before quitting. If the chest's sequence went on after the scene was
        // gone, it would move the party to another one.
        var node = way.ActivePartyNode;
        play.Service<PauseService>().ShowPauseScreen();
        play.Service<PauseService>().ObservePauseModel().Now()!.QuitClicked!();
        play.Until(() => play.Place.Name == "scenes/hub", seconds: 10);
        // Leaves a moment in the hub for anything still pending from the old room to show itself.
        play.For(0.2f);
        Assert.Same(node, way.ActivePartyNode);
        Assert.DoesNotContain(play.Loop.Scenes.FindAll<AudioSource>(),
            static source => source is { IsPlaying: true, Clip.Sound: "reveal-legendary" });
    }

    /// <summary>Twelve tokens for somebody whose bar was full already were no prize: Bruna gets those that she lacks.</summary>
    [Theory]
    [InlineData(0, 12)]
    [InlineData(10, 10)]
    public void A_great_boss_keeps_for_last_what_lets_somebody_rank_up_and_else_one_of_the_squad(int tokensOfKez, int prize)
    {
        using var play = Enter(chest: "boss", loot: ["coin"]);
        // Takes the room's own loot list, so what is added here lands in the chest that the game
        // is about to open.
        var (heroes, loot) = (play.Service<CharacterService>(), play.Service<EncounterService>().CurrentEncounterValue!.EncounterReward.Loot!);
        foreach (var (hero, tokens) in ((string, int)[])[("kez", 12), ("bruna", 3), ("vex", 2)]) loot.Add(new(play.Student(hero), tokens));
        foreach (string hero in (string[])["kez", "bruna"]) heroes.FreeUnlockCharacter(play.Student(hero));
        // With 0 tokens beforehand, Kez's 12 are the prize. With 10 the expected prize is also 10,
        // which matches none of the piles of 12, 3 and 2: it is worked out for Bruna and not taken
        // from the chest.
        heroes.AddTokens(play.Student("kez"), tokensOfKez, updateSave: false);
        // Waits for the card that is marked as the greatest, whichever other cards are shown
        // before it.
        RewardItemModel? last = null;
        play.Until(() => (last = play.Loop.Scenes.FindAll<RewardItemViewModel>().Select(static card => card.Model)
            .FirstOrDefault(static card => card is { IsGreatest: true })) != null, seconds: 30);
        Assert.Equal(prize, last!.GainedTokens);
    }

    [Theory]
    [InlineData(true, "Fail")]
    [InlineData(false, "Victory")]
    public void Heroes_cheer_at_coins_that_they_got_and_not_at_those_that_hopped_away(bool leaves, string mood)
    {
        using var play = Enter(foe: "wildcards/piggy-bank");
        play.Until(() => play.Service<EncounterService>().InEvent, seconds: 20);
        var piggy = play.Service<CombatService>().AllEnemies.Single();
        piggy.AddStatModifier(Stat.Untargetable, -1, isMultiplier: false, modifyBase: false); // its moment has come
        // Whoever causes the loss of health decides the outcome: the piggy itself means that it
        // leaves, a party member means that it was beaten. Evasion is ignored so that chance
        // cannot spoil the hit.
        piggy.ModifyHealth(new HealthChangedSource(leaves ? piggy : play.Party().Members[0].Stats, -1000) { IgnoreEvasion = true });
        HashSet<string> moods = [];
        string end = "";
        for (int i = 0; i < 20; i++)
        {
            play.For(0.1f);
            // Keeps the last state seen before the piggy is destroyed, as its animator can no
            // longer be asked afterwards.
            if (!piggy.IsDestroyed) end = piggy.Object.GetBelow<Animator>()!.States.Current.Name;
            // Gathers each state that a hero passes through in 2 seconds, because a short cheer
            // could be over by the last step.
            moods.UnionWith(play.Party().Members.Select(static hero => hero.Object.GetBelow<Animator>()!.States.Current.Name));
        }
        Assert.Equal(leaves ? "Leave" : "Die", end);
        // Other states such as walking are dropped by the intersection. Exactly one of the two
        // moods must remain, so a squad that both cheers and mourns fails.
        Assert.Equal([mood], moods.Intersect(["Fail", "Victory"]));
        Assert.Equal(leaves ? 0 : 100, play.Service<ChestService>().CurrentLoot.Sum(static loot => loot.Quantity));
    }

    /// <summary>Whoever does not choose gets the first one.</summary>
    [Theory]
    [InlineData(0.3f, true)]
    [InlineData(1f, false)]
    public void Lunch_comes_first_and_only_if_somebody_needs_it(float health, bool comes)
    {
        using var play = Enter();
        play.Until(() => play.Party().Members.Length == 5, seconds: 5);
        // Sets Bruna to a share of her maximum, 30% or all of it. The deed checked below names the
        // same 30%.
        play.Party().Members.Single(static hero => hero.Config.Name == "Bruna").Stats.SetHealth(health * play.Hero("Bruna").Stats.GetMaxHealth());
        // A fight lies between the treasure and the next rest, so the health that Bruna has now
        // must last through it.
        var fight = new EncounterConfig
        {
            Event = new EncounterEvent { FrontRowObjects = [play.Asset<EnemyConfig>("foes/dust-bunny")] },
            Transitions = [new EncounterConfig { Type = EncounterType.Healing }],
        };
        var room = new EncounterConfig { Type = EncounterType.Treasure, Transitions = [fight] };
        var finds = Finds.In(room, play.Party(), play.Assets.All<Treat>(), lunch: null, offered: new HashSet<string>());
        // The number and the percent sign are joined by a no-break space, so a plain space here
        // would never match.
        Assert.Equal(comes, finds[0].Deed.EndsWith("Bruna has 30\u00A0% left", StringComparison.Ordinal));
        // Holds for both rows: lunch may only stand first, and with a healthy squad it may not
        // turn up further down either.
        Assert.DoesNotContain(finds.Skip(1), static find => find.Name == "Lunch Box");
    }

    /// <summary>"Whole run" and "Next fight" looked like a choice where both meant the boss, and nobody knew that it was next.</summary>
    [Fact]
    public void Where_only_the_last_fight_is_left_no_find_is_said_to_last_longer_than_others()
    {
        using var play = Enter();
        play.Until(() => play.Party().Members.Length == 5, seconds: 5);
        // A room with an event and no transitions after it is the last fight.
        var boss = new EncounterConfig { Event = new EncounterEvent() };
        Assert.Equal(["Boss fight"], TimesBefore(boss));
        // A healing room on the way is no fight, so the boss is still the only one left.
        Assert.Equal(["Boss fight"], TimesBefore(new EncounterConfig { Type = EncounterType.Healing, Transitions = [boss] }));
        // With an ordinary fight before the boss, the two lengths differ again and "Whole run" has
        // to appear.
        Assert.Contains("Whole run", TimesBefore(new EncounterConfig { Event = new EncounterEvent(), Transitions = [boss] }));

        // Puts the given room behind a treasure and returns each length of time that its finds
        // mention once.
        IEnumerable<string> TimesBefore(EncounterConfig next) =>
            Finds.In(new EncounterConfig { Type = EncounterType.Treasure, Transitions = [next] }, play.Party(), play.Assets.All<Treat>(), lunch: null,
                offered: new HashSet<string>()).Select(static find => find.Time).Distinct();
    }

    /// <summary>Two choices, as most runs have them: players saw the same sauce and tea twice in an evening.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_next_run_offers_nothing_that_the_last_one_did(bool hasSidePath)
    {
        using var play = Enter();
        play.Until(() => play.Party().Members.Length == 5, seconds: 5);
        var rest = new EncounterConfig { Type = EncounterType.Healing };
        var fight = new EncounterConfig { Event = new EncounterEvent(), Transitions = [rest] };
        HashSet<string> last = [];
        // Finds are partly a matter of chance, so 40 runs are chained. Each knows only the names
        // of the one just before it, and the first knows none.
        for (int run = 0; run < 40; run++)
        {
            var next = Run(last);
            Assert.Empty(next.Intersect(last));
            last = next;
        }

        // Plays the two choices of one run with one shared set and returns that set. Nothing here
        // adds to it: Finds.In is relied on to enter the names that it offers.
        HashSet<string> Run(HashSet<string> known)
        {
            HashSet<string> offered = [];
            // There are two rooms in either case. With a side path the second is marked as a
            // branch, else both lie on the main way.
            foreach (bool isBranch in (bool[])[false, hasSidePath])
            {
                var room = new EncounterConfig { Type = EncounterType.Treasure, Transitions = [fight] };
                room.SetIsBranch(isBranch);
                var finds = Finds.In(room, play.Party(), play.Assets.All<Treat>(), lunch: null, offered, known.Contains);
                // Keeping clear of the last run must not use up the good ones: each choice still
                // needs at least one treat with an ability.
                Assert.Contains(finds, find => play.Assets.All<Treat>().Any(treat => treat.Name == find.Name && treat.Ability != null));
            }
            return offered;
        }
    }

    /// <summary>What came earlier than that may come again: else all of it would soon be known.</summary>
    [Fact]
    public void What_was_offered_is_remembered_on_another_evening()
    {
        HashSet<string> last = [];
        SaveData saved = new();
        for (int evening = 0; evening < 8; evening++)
        {
            // Each evening starts a new game, so only the save data created before the loop can
            // carry memories over.
            using var play = Enter();
            play.Until(() => play.Party().Members.Length == 5, seconds: 5);
            // Has to come before the finds are offered, or the service would know nothing of the
            // evening before.
            play.Service<ValueTrackerService>().LoadSaveData(saved);
            var room = new EncounterConfig { Type = EncounterType.Treasure, Transitions = [new EncounterConfig { Type = EncounterType.Healing }] };
            // Asks the chest service instead of Finds.In, because here the service itself must
            // supply the names that were offered last time.
            HashSet<string> next = [.. play.Service<ChestService>().OfferFinds(room, play.Party(), [.. play.Assets.All<Treat>()], lunch: null)
                .Select(static find => find.Name)];
            Assert.Empty(next.Intersect(last));
            // Without this an empty offer would pass the check above.
            Assert.NotEmpty(next);
            last = next;
            // Writes the counters back after the offer, so that the next evening can load them.
            play.Service<ValueTrackerService>().GetSaveData(saved);
        }
    }

    /// <summary>Three first treasures of three offered the same lullaby, and two the same lunch.</summary>
    [Fact]
    public void The_first_treasure_offers_neither_the_trick_nor_the_lunch_of_the_last_run()
    {
        using var play = Enter();
        play.Until(() => play.Party().Members.Length == 5, seconds: 5);
        // Bruna stays hurt for both offers. Lunch is therefore missing from the second because it
        // is known, and not because nobody needs it.
        play.Hero("Bruna").Stats.SetHealth(0.3f * play.Hero("Bruna").Stats.GetMaxHealth());
        var fight = new EncounterConfig { Event = new EncounterEvent(), Transitions = [new EncounterConfig { Type = EncounterType.Healing }] };
        var room = new EncounterConfig { Type = EncounterType.Treasure, Transitions = [fight] };
        var first = Offer([]);
        Assert.Contains("Lunch Box", first);
        // Everything from the first offer counts as known, while the set of this run's offers
        // starts empty again.
        var next = Offer([.. first]);
        Assert.DoesNotContain("Lunch Box", next);
        Assert.DoesNotContain(Tricks(next), first.Contains);
        // Leaving out the old trick is not enough: another one has to take its place.
        Assert.NotEmpty(Tricks(next));

        // The same room and party are used each time, so only the known names steer what differs.
        List<string> Offer(HashSet<string> known) => [.. Finds.In(room, play.Party(), play.Assets.All<Treat>(), lunch: null,
            offered: new HashSet<string>(), known.Contains).Select(static find => find.Name)];

        // A trick is recognised by exclusion: its name belongs to no treat among the assets.
        IEnumerable<string> Tricks(List<string> finds) => finds.Where(name => play.Assets.All<Treat>().All(treat => treat.Name != name));
    }

    /// <summary>Two of three did the same, so there was nothing to choose.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Finds_are_different_ideas_all_run_long(bool isBranch)
    {
        using var play = Enter();
        play.Until(() => play.Party().Members.Length == 5, seconds: 5);
        var room = new EncounterConfig { Type = EncounterType.Treasure, Transitions = [new EncounterConfig { Type = EncounterType.Healing }] };
        room.SetIsBranch(isBranch);
        for (int run = 0; run < 20; run++)
        {
            // Shared by both chests of a run and new for the next run.
            HashSet<string> offered = [];
            for (int chest = 0; chest < 2; chest++)
            {
                var finds = Finds.In(room, play.Party(), play.Assets.All<Treat>(), lunch: null, offered);
                Assert.InRange(finds.Count, 2, 3);
                // Finds that are not treats have no idea to compare, so they drop out before the
                // check.
                var treats = play.Assets.All<Treat>().Where(treat => finds.Exists(find => find.Name == treat.Name));
                // Compares ideas within one chest. Three treats with the ideas A, B and A would
                // fail, even if their names differ.
                Assert.Distinct(treats.Select(static treat => treat.Idea));
            }
        }
    }

    /// <summary>Sauce, burger and tea were followed by the same three with a star, which help everybody.</summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void The_second_choice_of_a_run_has_something_new_and_not_only_the_first_in_another_size(bool isFirstLarge, bool isSecondLarge)
    {
        using var play = Enter();
        play.Until(() => play.Party().Members.Length == 5, seconds: 5);
        for (int run = 0; run < 50; run++)
        {
            HashSet<string> offered = [];
            var seen = Offer(isFirstLarge);
            // One new idea is enough. After A, B and C, an offer of A, B and D passes, while A, B
            // and C in another size fails.
            Assert.Contains(Offer(isSecondLarge), treat => !seen.Exists(other => other.Idea == treat.Idea));

            // Uses the run's set of offers from the enclosing loop, so the second call knows what
            // the first one offered. The order of the two calls matters.
            List<Treat> Offer(bool isBranch)
            {
                var rest = new EncounterConfig { Type = EncounterType.Healing };
                var room = new EncounterConfig { Type = EncounterType.Treasure, Transitions = [rest] };
                room.SetIsBranch(isBranch);
                var finds = Finds.In(room, play.Party(), play.Assets.All<Treat>(), lunch: null, offered);
                return play.Assets.All<Treat>().Where(treat => finds.Exists(find => find.Name == treat.Name)).ToList();
            }
        }
    }

    /// <summary>Together they would make cards so cheap that nobody has to choose any more.</summary>
    [Fact]
    public void Whoever_has_cheaper_cards_is_not_offered_even_cheaper_ones()
    {
        using var play = Enter();
        play.Until(() => play.Party().Members.Length == 5, seconds: 5);
        var room = new EncounterConfig { Type = EncounterType.Treasure, Transitions = [new EncounterConfig { Type = EncounterType.Healing }] };
        room.SetIsBranch(true);
        // Shows first that cheaper cards do come up for this party. Otherwise their absence below
        // would prove nothing.
        Assert.Contains(Stat.ManaCost, Offer());
        // The whole party enjoys the treat, so no member is left for whom a further discount would
        // be in order.
        foreach (var hero in play.Party().Members) hero.Enjoy(play.Asset<Treat>("treats/juice-box"));
        Assert.DoesNotContain(Stat.ManaCost, Offer());

        // Collects the stats of 20 separate offers, as a single one could lack the stat by chance.
        // Each try gets an empty set, so earlier tries do not narrow later ones.
        IEnumerable<Stat?> Offer() => Enumerable.Range(0, 20)
            .SelectMany(_ => Finds.In(room, play.Party(), play.Assets.All<Treat>(), lunch: null, offered: new HashSet<string>()))
            .SelectMany(find => play.Assets.All<Treat>().Where(treat => treat.Name == find.Name)).Select(static treat => treat.Stat);
    }

    /// <summary>
    /// Starts the dungeon with a prepared room. The chest kind only counts if there is loot:
    /// without any, the room gets no reward from here. Without a foe it gets no event either.
    /// </summary>
    private static Play Enter(string? foe = null, string chest = "wooden", params string[] loot) => Play.Scene("dungeon", prepare: game =>
    {
        // The squad is the first five characters among the assets. Tests that look up Bruna in the
        // party rely on her being one of them.
        List<CharacterConfig> squad = [.. game.Assets.All<CharacterConfig>().Take(5)];
        game.Service<SquadService>().SetSquadCharacters(squad, false);
        squad.ForEach(game.Service<SkillTreeService>().LearnSupercharge);
        var room = new EncounterConfig { Scene = game.Asset<SceneTemplate>("scenes/rooms/haunted-house/fight") };
        if (foe != null) room.Event = new EncounterEvent { FrontRowObjects = [game.Asset<EnemyConfig>($"foes/{foe}")] };
        // Each named item goes in five times, so "coin" and "gem" give two entries of five.
        if (loot.Length > 0)
        {
            room.EncounterReward = new EncounterReward
            {
                VisualChestPrefab = game.Asset<Template>($"templates/chest-{chest}"),
                LootTable = game.Asset<BaseLootTableDefinition>("loot/haunted-house/room"),
                Loot = [.. loot.Select(item => new ItemQuantity(new Item(game.Asset<InventoryItemDefinition>($"items/{item}")), 5))],
            };
        }
        // Comes last, when squad, foes and reward are all in place for the room that is entered.
        game.Service<EncounterService>().SetEncounter(room, startNewEncounter: true);
    });
}
