/*
 * Lets a squad of five walk, fight and rest in the dungeon scene, and checks what the player sees
 * there: floor under the heroes' feet, loot cards, treats to pick, talks, healing and the cheer
 * for a quest. `Play.Scene` takes a callback that sets up squad and encounter; most tests leave
 * this to `EnterRoomWithChest`, while the walk through all rooms uses `Rooms` and
 * `SlotsOffTheFloor`. From there the party acts by itself as time passes, so tests wait with
 * `play.Until` for a state, with a limit in seconds, and then use `play.For` to let movement
 * settle.
 */
using Engine.Content;
using Engine.Figures.Recipes;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Chests;
using Talvik.Common.Objects;
using Talvik.Common.UI;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Generation;
using Talvik.Inventory;
using Talvik.Loot;
using Talvik.Navigation;
using Talvik.Presentation.Cameras;
using Talvik.Quests;
using Talvik.Roster;
using Talvik.Run;
using Talvik.SkillTree;
using Talvik.Squad;
using Talvik.Summons;
using Talvik.Treats;
using Talvik.UI;

namespace Game.Tests.Dungeon;

public class RoomWalkTests
{
    [Fact]
    public void Five_heroes_get_through_every_room_and_out_of_its_last_door()
    {
        // Squad and first encounter are set in the callback, so the scene has a party and a room
        // to begin with.
        using var play = Play.Scene("dungeon", prepare: game =>
        {
            var assets = game.Service<ContentLibrary>();
            var heroes = assets.All<CharacterConfig>().Take(5).ToList();
            game.Service<SquadService>().SetSquadCharacters(heroes, false);
            game.Service<EncounterService>().SetEncounter(new EncounterConfig { Scene = Rooms(game).First() }, startNewEncounter: true);
        });
        var (encounters, navigation) = (play.Service<EncounterService>(), play.Service<NavigationService>());
        // Answers each choice of ways by taking the last button, so that the walk does not stop
        // and wait for a player.
        using var choosing = navigation.ObserveNavigationScreenModel().WhereNotNull()
            .Subscribe(screen => screen.NavigationButtons[^1].OnClicked!());
        PartyNavNode? node = null;
        List<string> blocked = [];
        // Checks the party's places whenever a node becomes active, and keeps the node for the
        // loop below. Faults are gathered instead of asserted here, so that one run reports them
        // for all rooms.
        using var watching = navigation.ObserveActivePartyNode.Subscribe(active =>
        {
            node = active;
            if (node.Exists() && node.NodeType != PartyNodeType.End) blocked.AddRange(SlotsOffTheFloor(play, node));
        });
        play.For(1);
        Assert.Equal(5, play.Party().Members.Length);

        foreach (var scene in Rooms(play))
        {
            // Loot on the floor keeps the party from leaving, so that the test can send it to the next room itself.
            encounters.SetEncounter(new EncounterConfig { Scene = scene, Transitions = [new()] }, startNewEncounter: false);
            // The scene's name alone would not do: `node` may still be one of the room before.
            // `Exists` rules out a node that is gone, and the type says that the party is heading
            // for the last door.
            play.Until(() => play.Place.Name == scene.AssetName && node.Exists() && node.NodeType == PartyNodeType.End, seconds: 15);
            encounters.ModifyLootAmountInScene(1);
            bool arrived = false;
            // Belongs to the end node of this room; `using` drops the subscription before the next
            // room has its own.
            using var arriving = node!.ObserveNodeCompleted.Subscribe(done => arrived = done);
            play.Until(() => arrived, seconds: 5); // whoever stands in the way lets the others through
        }
        Assert.True(blocked.Count == 0, string.Join('\n', blocked));
    }

    [Theory]
    [InlineData("haunted-house/throne")]
    [InlineData("frozen-mountain/throne")]
    [InlineData("wild-desert/throne")]
    [InlineData("crypt/throne")]
    [InlineData("lost-bus/stop")]
    [InlineData("haunted-house/fight")]
    [InlineData("frozen-mountain/vault-with-side-door")]
    [InlineData("frozen-mountain/lair")]
    [InlineData("wild-desert/shrine")]
    public void All_that_a_chest_gives_can_be_read(string room)
    {
        using var play = EnterRoomWithChest(room);
        IReadOnlyList<EncounterLoot> loot = [];
        // The search's result is assigned inside the condition, so `loot` holds the pieces that
        // ended the wait.
        play.Until(() => (loot = play.Loop.Scenes.FindAll<EncounterLoot>()).Count > 0, seconds: 20);
        play.For(1);
        // Looks three times, half a second apart, since cards that move could cover each other
        // only for a moment.
        for (int moment = 0; moment < 3; moment++)
        {
            // Pieces that are gone or whose card is hidden have no place to compare.
            var cards = loot.Where(static piece => !piece.IsDestroyed && piece.Object.Find("cards/holder")!.Active).Select(CardOf).ToList();
            // The chest's reward lists eight things, but four cards are what hangs in the air.
            Assert.Equal(4, cards.Count);
            // The middle of a card keeps 79 units from either side, which is half of the 158 that
            // two cards need between their middles. Dividing by the scale turns pixels into these
            // units.
            Assert.All(cards, static card => Assert.InRange(card.X, 79, GameScreen.Width / GameScreen.Scale - 79));
            Assert.All(cards, static card =>
                Assert.InRange(card.Y, 300, GameScreen.Height / GameScreen.Scale - 190)); // between the run's buttons and the heroes' cards
            // Compares each pair once. Cards are clear of each other if they are far enough apart
            // in one direction: (100, 400) and (270, 400) pass with 170 across, (100, 400) and
            // (200, 500) fail.
            for (int i = 0; i < cards.Count; i++)
                foreach (var other in cards.Skip(i + 1))
                    Assert.True(MathF.Abs(cards[i].X - other.X) > 158
                        || MathF.Abs(cards[i].Y - other.Y) > 202, $"{cards[i]} covers {other}");
            play.For(0.5f);
        }
        Assert.Contains("Marching Band Ghost", play.Ui.Texts());
    }

    /// <summary>The squad stays for as long.</summary>
    [Theory]
    [InlineData("haunted-house/vault", 3)]
    [InlineData("crypt/throne", 3)]
    public void Loot_can_be_read_for_a_while_unless_a_click_puts_it_into_the_bag(string room, float time)
    {
        // Each way gets a game of its own, because loot that was clicked away cannot be waited
        // for.
        foreach (bool isClicked in (bool[])[false, true])
        {
            using var play = EnterRoomWithChest(room);
            play.Until(() => play.Loop.Scenes.FindAll<EncounterLoot>().Count > 0, seconds: 10);
            play.For(1);
            if (isClicked) play.Ui.Click("found/area");
            // One second has passed already, so waiting `time - 1` checks at the full time that
            // the loot still hangs. After a click, 0.8 seconds must be enough to clear it.
            play.For(isClicked ? 0.8f : time - 1);
            Assert.Equal(isClicked, play.Loop.Scenes.FindAll<EncounterLoot>().Count == 0);
            // Loot that nobody clicks must still leave by itself, or the squad would stay.
            if (!isClicked) play.Until(() => play.Loop.Scenes.FindAll<EncounterLoot>().Count == 0, seconds: 6);
        }
    }

    /// <summary>The door to a way without rest says so.</summary>
    [Theory]
    [InlineData(EncounterType.Combat, true)]
    [InlineData(EncounterType.Boss, false)]
    public void A_find_heals_everybody_only_where_the_way_still_leads_to_rest(EncounterType after, bool heals)
    {
        using var play = EnterRoomWithChest("haunted-house/vault");
        // Everybody is down to 30 percent, so that healing is of use to each hero.
        foreach (var hero in play.Party().Members) hero.Stats.SetHealth(0.3f * hero.Stats.GetMaxHealth());
        var rest = new EncounterConfig { Type = EncounterType.Healing };
        // The fight leads on to a room of rest, while the boss is the end of the way.
        var next = new EncounterConfig { Type = after, Transitions = after == EncounterType.Boss ? [] : [rest] };
        var room = new EncounterConfig { Type = EncounterType.Treasure, Transitions = [next] };
        // Shared by both calls of `Pick`: the set remembers what was offered, which is why lunch
        // is missing the second time.
        HashSet<string> offered = [];
        var finds = Pick();
        Assert.Equal(heals, HasLunch(finds));
        Assert.False(HasLunch(Pick())); // once a run is enough
        Assert.InRange(finds.Count, 2, 3);

        List<Find> Pick() => Finds.In(room, play.Party(), play.Assets.All<Treat>(), lunch: null, offered);
        static bool HasLunch(List<Find> finds) => finds.Exists(static find => find.Name == "Lunch Box");
    }

    /// <summary>
    /// Mana for each foe that falls was offered for a fight with a lone boss, and who paid with health and had it back at once never ran out of
    /// anything.
    /// </summary>
    [Theory]
    [InlineData("treats/doggy-bag", true, null)]
    [InlineData("treats/second-dessert", true, null)]
    [InlineData("treats/dragon-chilli", false, "treats/chicken-soup")]
    [InlineData("treats/chicken-soup", false, "treats/dragon-chilli")]
    public void Nothing_is_offered_that_is_no_use_or_leaves_nothing_to_think_about(string treat, bool isBeforeBoss, string? eaten)
    {
        using var play = EnterRoomWithChest("haunted-house/vault");
        var offer = play.Asset<Treat>(treat);
        var boss = new EncounterConfig { Event = new EncounterEvent(), Type = EncounterType.Boss };
        var fight = new EncounterConfig { Event = new EncounterEvent(), Transitions = [boss] };
        // The treat must be on offer in a plain case first; otherwise its absence below would
        // prove nothing.
        Assert.True(IsOffered(before: fight));
        if (eaten != null) Array.ForEach(play.Party().Members, hero => hero.Enjoy(play.Asset<Treat>(eaten)));
        // For the first two treats the room ahead changes from a fight to the lone boss. For the
        // others the fight stays the same, and what the heroes have eaten makes the difference.
        Assert.False(IsOffered(before: isBeforeBoss ? boss : fight));

        bool IsOffered(EncounterConfig before)
        {
            // The room is a branch exactly if the treat is large, because large ones are found on
            // side paths.
            var room = new EncounterConfig { Type = EncounterType.Treasure, Transitions = [before] };
            room.SetIsBranch(offer.IsLarge);
            // What is offered is drawn at random, so it takes a hundred draws: one hit is enough
            // for true, and false means that none had it. A fresh set for each draw keeps earlier
            // offers from counting.
            return Enumerable.Range(0, 100).Any(_ => Finds.In(room, play.Party(), play.Assets.All<Treat>(), lunch: null, new HashSet<string>())
                .Exists(find => find.Name == offer.Name));
        }
    }

    /// <summary>Whoever never chooses gets what helps most. Only a side path has the large ones, which help everybody.</summary>
    [Theory]
    [InlineData(EncounterType.Treasure, false, "second")]
    [InlineData(EncounterType.MiniBoss, false, null)]
    [InlineData(EncounterType.Treasure, true, "first")]
    public void The_player_picks_one_of_several_things_that_help_until_the_run_ends(EncounterType type, bool isBranch, string? chosen)
    {
        using var play = EnterRoomWithChest("haunted-house/vault", "templates/chest-silver", type: type, isBranch: isBranch);
        play.Until(() => play.Ui.Texts().Contains("Pick one!"), seconds: 15);
        play.For(0.2f);
        // The place of the first choice is clicked 0.2 seconds after the cards appear. This click
        // must not choose, so the full offer is still there a second later.
        var first = ((UiRect)play.Ui.Find("found/choices/first").Transform).Centre;
        play.Ui.ClickAt(new Vector2(first.X, first.Y)); // meant for the fight
        play.For(1);
        var offered = play.Service<ContentLibrary>().All<Treat>().Where(treat => play.Ui.Texts().Contains(treat.Name)).ToList();
        Assert.Equal(isBranch ? 3 : 2, offered.Count);
        Assert.All(offered, treat => Assert.Equal(isBranch, treat.IsLarge));
        // What a treat says depends on whom it helps, so the expected text is made from the same
        // heroes.
        Assert.All(offered, treat => Assert.Contains(treat.TellDeed(Array.FindAll(play.Party().Members, treat.Helps)), play.Ui.Texts()));
        Assert.Empty(play.Ui.ProofreadAtAllSizes());

        play.Service<EncounterService>().ModifyLootAmountInScene(1); // keeps them from leaving
        if (chosen != null) play.Ui.Click($"found/choices/{chosen}");
        // Without a click the game has to choose by itself, hence the long limit.
        play.Until(() => Array.Exists(play.Party().Members, hero => offered.Exists(hero.Has)), seconds: 25);
        play.For(0.1f);
        // Exactly one of the offered treats may have reached the party.
        var taken = Assert.Single(offered, treat => Array.Exists(play.Party().Members, hero => hero.Has(treat)));
        foreach (var hero in play.Party().Members)
        {
            // A hero has the treat if and only if it helps them; the ability and the stat below
            // follow the same rule.
            Assert.Equal(taken.Helps(hero), hero.Has(taken));
            if (taken.Ability is { } ability) Assert.Equal(taken.Helps(hero), hero.AbilitySet.Has(learnt => learnt.Name == ability.Name));
            // Treats without a stat have no number to compare.
            if (taken.Stat is not { } stat) continue;
            // Compared to one decimal place. With a factor of 1.2 a base value of 100 becomes 120
            // for a hero who is helped and stays 100 for one who is not.
            Assert.Equal(hero.Stats.GetStatBaseValue(stat) * (taken.Helps(hero) ? taken.Factor : 1), hero.Stats.GetStatValue(stat), 1);
        }
    }

    [Fact]
    public void Each_treat_tells_what_it_does_within_its_card()
    {
        using var play = EnterRoomWithChest("haunted-house/vault", "templates/chest-silver", type: EncounterType.Treasure);
        play.Until(() => play.Ui.Texts().Contains("Pick one!"), seconds: 15);
        // Shows the treats in groups of up to three, as many as a side path offers at once, until
        // all have been on a card.
        foreach (var shown in play.Assets.All<Treat>().Chunk(3))
        {
            // Builds the cards by hand instead of drawing them at random, with callbacks that do
            // nothing, since only the text matters here.
            play.Service<ChestService>().ShowLoot(new ShownLootModel(static () => { }, [.. shown.Select(treat =>
            {
                var helped = Array.FindAll(play.Party().Members, treat.Helps);
                return new FindModel(new Find(treat.Name, treat.TellDeed(helped), "Whole run", treat.Icon, IsCharge: false, helped, static _ => { }),
                    static () => { });
            })]));
            play.For(0.5f);
            Assert.All(shown, treat => Assert.Contains(treat.Name, play.Ui.Texts()));
            // A brace on screen would be a placeholder that was not filled in.
            Assert.DoesNotContain(play.Ui.Texts(), static text => text.Contains('{', StringComparison.Ordinal));
            Assert.Empty(play.Ui.ProofreadAtAllSizes());
        }
    }

    [Fact]
    public void The_opened_bag_holds_what_still_hung_before_the_player()
    {
        using var play = EnterRoomWithChest("haunted-house/vault");
        play.Until(() => play.Loop.Scenes.FindAll<EncounterLoot>().Count > 0, seconds: 10);
        play.For(1);
        // Counted before the bag is opened, because opening it is what moves the hanging pieces
        // into it.
        int hanging = play.Loop.Scenes.FindAll<EncounterLoot>().Count;
        play.Service<ChestService>().ShowCurrentLootScreen();
        play.For(0.1f);
        Assert.Equal(hanging, play.Service<ChestService>().CurrentLoot.Count);
        play.For(1);
        Assert.Contains("A drummer? New hero x1250", play.Ui.Read("loot/panel/list")); // as the card has just said
    }

    [Fact]
    public void Rest_makes_everybody_well_and_readies_a_supercharge_and_the_summon()
    {
        using var play = EnterRoomWithChest("crypt/fight");
        // The party must be complete before the heroes are hurt, or a late one would arrive
        // healthy.
        play.Until(() => play.Party().Members.Length == 5, seconds: 5);
        play.Service<SummonService>().SetPlayerSummon(play.Asset<SummonAbility>("summons/mascot-bear"));
        foreach (var hero in play.Party().Members) hero.Stats.SetHealth(0.3f * hero.Stats.GetMaxHealth());
        // Goes on with the same run, so the wounds are carried into the room of rest.
        play.Service<EncounterService>().SetEncounter(new EncounterConfig
        {
            Scene = play.Asset<SceneTemplate>("scenes/rooms/crypt/shrine"),
            Type = EncounterType.Healing,
            EncounterEffect = play.Asset<Ability>("abilities/rooms/nurses-corner"),
        }, startNewEncounter: false);
        play.Until(() => play.Ui.Texts().Contains("Healing"), seconds: 5);
        play.For(3); // the sign slows time down
        Assert.All(play.Party().Members, static hero => Assert.InRange(hero.Stats.HealthShare, 0.8f, 1));
        // `EnterRoomWithChest` unlocks a supercharge for the first of the squad and nobody else.
        // Joining the names shows that no other hero has one ready.
        Assert.Equal("Bruna", string.Join(' ', play.Party().Members
            .Where(static hero => hero.AbilitySet.Card == hero.AbilitySet.Supercharge)
            .Select(static hero => hero.Config.Name)));
        Assert.True(play.Party().PartySummonAbility!.CanCast(target: null));
    }

    [Fact]
    public void A_fulfilled_quest_is_cheered_once_and_not_before_the_fight_is_over()
    {
        using var play = EnterRoomWithChest("crypt/fight");
        play.Until(() => play.Party().Members.Length == 5, seconds: 5);
        var (dungeons, encounters) = (play.Service<DungeonService>(), play.Service<EncounterService>());
        var house = play.Asset<DungeonInstanceDefinition>("realms/haunted-house");
        while (dungeons.GetCurrentQuest(house)!.Objective is not CollectItemObjective) dungeons.DebugIncreaseRealmLevel(house);
        dungeons.DungeonStarted(house);
        int joys = 0;
        using var counting = play.Service<QuestService>().ObserveFulfilled().Subscribe(_ => joys++);

        // 100 embers fulfil the quest in the middle of the fight: it is no longer open, but
        // nothing is cheered while the event is incomplete.
        play.Service<ChestService>().LootCollected(new ItemQuantity(play.Asset<InventoryItemDefinition>("items/ember"), 100));
        play.For(0.1f);
        Assert.Equal((false, false, 0), (dungeons.IsQuestOpen, encounters.IsEventComplete, joys));

        play.Until(() => encounters.IsEventComplete, seconds: 10);
        play.For(0.1f);
        // Completing the event a second time must not bring a second cheer.
        encounters.SetEventCompletion(false);
        encounters.SetEventCompletion(true);
        Assert.Equal(1, joys);
    }

    /// <summary>The squad walks to the chest while they talk, and waits there for as long as the player reads.</summary>
    [Fact]
    public void A_long_talk_after_the_fight_leaves_time_for_the_chest()
    {
        using var play = EnterRoomWithChest("crypt/throne", afterword: "dialogues/crypt-afterword");
        var talk = play.Service<DialogueService>();
        bool speaks = false;
        using var listening = talk.ObserveDialogueActive().Subscribe(active => speaks = active);
        play.Until(() => speaks, seconds: 10);
        // Nobody clicks for 15 seconds, far longer than the walk to the chest takes, and the chest
        // must still be closed.
        play.For(15);
        Assert.Empty(play.Loop.Scenes.FindAll<EncounterLoot>());
        // `speaks` is changed by the subscription above while time passes, which ends the loop
        // after the last line.
        while (speaks)
        {
            play.Ui.Click("dialogue/continue");
            play.For(0.5f);
        }
        play.Until(() => play.Loop.Scenes.FindAll<EncounterLoot>().Count > 0, seconds: 5);
        // The loot has had time to hang, and the squad must still be present and waiting at the
        // node for items.
        play.For(2.5f);
        Assert.All(play.Party().Members, static hero => Assert.True(hero.Object.ActiveInScene));
        Assert.Equal(PartyNodeType.WaitForItemsNode, play.Service<NavigationService>().ActivePartyNode!.NodeType);
    }

    [Theory]
    [InlineData("wild-desert/entrance", "desert-arrival", "bus")]
    [InlineData("wild-desert/entrance-dig", "desert-arrival", "bus")]
    [InlineData("crypt/throne", "crypt-reason", "register")]
    [InlineData("frozen-mountain/throne", "mountain-scarves", "audience")]
    public void A_talk_shows_what_it_is_about_with_nothing_in_front(string room, string talk, string thing)
    {
        using var play = EnterRoomWithChest(room);
        play.For(2);
        var hud = play.Service<UIService>().ObserveHudVisible();
        // The whole display is up before the talk, so that its absence during the talk and its
        // return afterwards mean something.
        Assert.Equal(HudElement.All, hud.Now());
        play.Service<DialogueService>().SetDialogue(play.Asset<DialogueGraph>($"dialogues/{talk}"));
        // Gives the camera time to turn to the thing that is talked about.
        play.For(4);
        Assert.Equal(HudElement.None, hud.Now());
        var place = play.Loop.Scenes.FindAll<TalkedAbout>().Single(it => it.Object.Name == thing).Transform.Position;
        var view = play.Service<CameraService>().MainCamera!.View;
        var seen = view.ToScreen(place);
        // The place as a share of the view's width, with 0 at the left edge and 1 at the right: on
        // a view 1000 wide that begins at 0, the thing must lie between 300 and 700.
        Assert.InRange((seen.X - view.Viewport.Left) / view.Viewport.Width, 0.3f, 0.7f);
        Assert.InRange((seen.Y - view.Viewport.Bottom) / view.Viewport.Height, 0.3f, 0.9f); // above the words

        play.Service<DialogueService>().SetDialogue(null);
        // Ending the talk brings the camera back, so the view is fetched again for the hero.
        play.For(3);
        Assert.Equal(HudElement.All, hud.Now());
        var hero = play.Service<CameraService>().MainCamera!.View.ToScreen(play.Party().Members[0].Transform.Position);
        Assert.InRange((hero.Y - view.Viewport.Bottom) / view.Viewport.Height, 0.25f, 0.8f);
    }

    [Theory]
    [InlineData("fight-kitchen", "house-not-here")]
    [InlineData("lair-with-side-door", "house-leaving")]
    public void What_somebody_has_just_left_lies_only_in_the_room_whose_talk_is_about_it(string room, string talk)
    {
        // The same room is entered with two talks. With its own talk the thing is there, with the
        // other it is not, so it hangs on the talk and not on the room.
        Assert.True(IsAnythingLeft(talk));
        Assert.False(IsAnythingLeft("house-hush"));

        bool IsAnythingLeft(string heard)
        {
            // The game is entered anew for each talk and disposed on return, after the result has
            // been worked out.
            using var play = EnterRoomWithChest($"haunted-house/{room}", talk: $"dialogues/{heard}");
            play.For(2);
            return play.Loop.Scenes.FindAll<TalkedAbout>().Any(static thing => thing.Object.ActiveInScene);
        }
    }

    /// <summary>Whoever clicked a line away once too often had called their summon.</summary>
    [Fact]
    public void Whoever_clicks_on_after_a_talk_presses_no_button_of_the_fight()
    {
        using var play = EnterRoomWithChest("crypt/throne");
        play.For(2);
        var auto = play.Ui.Get<Toggle>("hud/auto");
        // Noted before the talk, as the display is hidden while somebody speaks.
        var place = UIUtils.GetScreenRect(auto.Rect).Middle;
        var talks = play.Service<DialogueService>();
        talks.SetDialogue(play.Asset<DialogueGraph>("dialogues/crypt-reason"));
        play.For(1);
        while (talks.IsTalking) Click();
        // These clicks follow the one that ended the talk at 0.4 seconds each, so the last comes
        // 1.6 seconds after it and must still be ignored. After a pause without clicks the button
        // works again.
        for (int i = 0; i < 4; i++) Click();
        Assert.False(auto.On);
        play.For(1);
        Click();
        Assert.True(auto.On);

        void Click()
        {
            play.Ui.ClickAt(place);
            play.For(0.4f);
        }
    }

    [Fact]
    public void What_a_recipe_tells_is_the_same_read_as_built()
    {
        // One side builds the room and takes its facts from the result, the other reads them from
        // the recipes alone. Both use the same book, so a difference can only come from the
        // reading.
        var book = RecipeBook.Load(Path.Combine(Play.Content, "figures"));
        foreach (string room in (string[])["room.house.vault.attic", "room.side.ski-lift.shrine", "room.crypt.throne"])
            Assert.Equal(new RecipeBuilder(book, 0.3f).Build(room).Info, new RecipeInfo(book).Of(room));
    }

    /// <summary>The middle of its card, in units from the lower left corner.</summary>
    private static Vector2 CardOf(EncounterLoot loot) =>
        ((UiRect)loot.Object.Find("cards/holder")!.Transform).ScreenPosition / GameScreen.Scale;

    /// <summary>
    /// Enters a room with five heroes and a chest of known content. A room of type `Combat` has no
    /// transitions and so is the last one; other types get a room behind them. `talk` is set as the
    /// encounter's dialogue and `afterword` as its afterword; both may be left out.
    /// </summary>
    private static Play EnterRoomWithChest(string room, string chest = "templates/chest-golden", string? afterword = null,
        EncounterType type = EncounterType.Combat, bool isBranch = false, string? talk = null) =>
        Play.Scene("dungeon", prepare: game =>
        {
            var assets = game.Service<ContentLibrary>();
            List<CharacterConfig> squad = [.. assets.All<CharacterConfig>().Take(5)];
            game.Service<SquadService>().SetSquadCharacters(squad, false);
            game.Service<CharacterService>().FreeUnlockCharacter(squad[0]);
            game.Service<SkillTreeService>().UnlockNode(squad[0], squad[0].SkillTree!.BaseSkill.SkillTreeNodes[0]); // her supercharge
            // The reward lists eight things, 1250 of each: five items, a hero, experience and a
            // summon. Tests rely on the number and on the summon's name.
            var config = new EncounterConfig
            {
                Type = type,
                Transitions = type == EncounterType.Combat ? [] : [new EncounterConfig()],
                Scene = game.Asset<SceneTemplate>($"scenes/rooms/{room}"),
                Dialogue = talk == null ? null : game.Asset<DialogueGraph>(talk),
                Afterword = afterword == null ? null : game.Asset<DialogueGraph>(afterword),
                EncounterReward = new EncounterReward
                {
                    VisualChestPrefab = game.Asset<Template>(chest),
                    LootTable = game.Asset<BaseLootTableDefinition>("loot/haunted-house/boss"),
                    Loot = [.. assets.All<InventoryItemDefinition>().Take(5).Select(static item => new Item(item))
                        .Append(new Item(game.Asset<CharacterConfig>("characters/dom"))).Append(Item.PlayerXp())
                        .Append(new Item(game.Asset<SummonAbility>("summons/marching-band-ghost")))
                            .Select(static item => new ItemQuantity(item, 1250))],
                },
            };
            // Has to be set before the encounter starts, since it decides which size of treats is
            // offered.
            config.SetIsBranch(isBranch);
            game.Service<EncounterService>().SetEncounter(config, startNewEncounter: true);
        });

    /// <summary>Places of the party at this node that lie in a prop or in a wall.</summary>
    private static IEnumerable<string> SlotsOffTheFloor(Play play, PartyNavNode node)
    {
        var party = play.Party();
        for (int i = 0; i < party.Members.Length; i++)
        {
            // Asks the formation for the spot of each hero, as if the party stood at this node.
            var slot = party.Formation.GetPartyMemberPosition(party.Members, node.PartyTransform, i).Position;
            // Looks for floor around the spot. A spot on the floor is its own nearest point, or
            // nearly so.
            play.Loop.Crowd.Floor.TryNearest(slot, 5, out var nearest);
            // Allows 0.1 for rounding at edges; a hero whose nearest floor is 0.3 away is reported
            // with both places.
            if (Vector3.Distance(slot, nearest) > 0.1f)
                yield return $"{play.Place.Name}/{node.Object.Name}: hero {i + 1} at {slot}, floor at {nearest}";
        }
    }

    /// <summary>
    /// Finds the rooms by what they contain, so a new one is walked through without being listed
    /// here. The set may sit on an inactive object, and templates under "plans" are left out.
    /// </summary>
    private static IEnumerable<SceneTemplate> Rooms(Play play) => play.Service<ContentLibrary>().All<SceneTemplate>()
        .Where(static scene => scene.Root.GetBelow<RoomSet>(withInactive: true) != null && !scene.AssetName.Contains("/plans/")
            && scene.AssetName.StartsWith("scenes/rooms/"));
}
