/*
 * Checks who says a bark, which of several due barks is chosen, and when a line appears, waits or
 * vanishes. The first tests ask a bare BarkService; most others run a scene, register speakers and
 * lines, often through Teach or Call, and read the panels below "barks/lines" through Heard. Cue
 * turns an event of the test into a trigger, so that the test itself sets the moment at which a
 * bark comes due. Further tests take authored barks, foes and realms from the assets and check
 * that advice is complete and comes in time.
 */
using Engine.Sound;
using Engine.Streams;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Barks;
using Talvik.Chests;
using Talvik.Common.Text;
using Talvik.Dialogue;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Generation;
using Talvik.Roster;
using Talvik.Screens.Story;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Story;

public class BarkTests
{
    private static readonly EntityTag Red = new(), Round = new(), Shy = new();

    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so speakers and barks registered
    /// here do not reach the next case. Tests that run a scene use the service of their Play
    /// instead.
    /// </summary>
    private readonly BarkService _barks = new();

    [Fact]
    public void The_living_speak_before_the_fallen_and_then_who_fits_best()
    {
        // The ball carries both tags of the bark, red just one. The fallen one carries Round twice
        // and would fit better than the ball, but the living come first. The fourth speaker has as
        // many matching tags as the fallen one and is alive, yet Shy rules it out.
        var (red, ball, fallen) = (Speaker(Red), Speaker(Red, Round), Speaker(Red, Round, Round));
        Speaker(Red, Round, Round, Shy);
        _barks.MarkSpeakerAsDead(fallen);
        var bark = new BarkDefinition { BarkTags = [Red, Round], ExcludeTags = [Shy] };
        Assert.Same(ball, _barks.BestSpeakerForBark(bark));

        _barks.MarkSpeakerAsDead(ball);
        _barks.UnregisterSpeaker(red);
        Assert.False(_barks.HasSpeakerForBark(bark));
        // The same definition is changed in place. Now both the ball and the fallen one may speak
        // although they are dead, and the second Round decides for the fallen one.
        bark.AllowDeadSpeaker = true;
        Assert.True(_barks.HasSpeakerForBark(bark));
        Assert.Same(fallen, _barks.BestSpeakerForBark(bark));
    }

    /// <param name="due">Each is tier/weight/who: r has a speaker, x has none, and s is a silence.</param>
    /// <param name="shares">How often each is said.</param>
    [Theory]
    [InlineData("0/9/r 2/1/r 2/3/r", new[] { 0, 0.25, 0.75 })]
    [InlineData("1/1/r 1/3/s 2/9/s 3/1/x", new[] { 0.25, 0, 0, 0 })]
    [InlineData("0/1/r 1/0/r", new[] { 0.0, 0 })]
    [InlineData("-1/1/r", new[] { 0.0 })]
    public void The_highest_tier_with_a_speaker_is_drawn_by_weight(string due, double[] shares)
    {
        Speaker(Red);
        // Observable.Return emits as soon as somebody subscribes, so these barks come due without
        // any event from the test. An "s" gets no tags at all, and an "x" asks for Round, which
        // nobody here carries.
        var bank = due.Split(' ').Select(entry => entry.Split('/')).Select(entry => Said(on: Observable.Return(Unit.Default), new BarkDefinition
        {
            BarkTier = int.Parse(entry[0]),
            BarkWeight = int.Parse(entry[1]),
            BarkTags = entry[2] switch { "r" => [Red], "x" => [Round], _ => [] },
        })).ToList();
        _barks.RegisterBarkBank(bank);
        var said = Enumerable.Range(0, 4000).Select(_ => _barks.ChooseActiveBark()).ToList();
        // In "0/9/r 2/1/r 2/3/r" tier 2 wins, the weight 9 of tier 0 counts for nothing, and 1 and
        // 3 give 0.25 and 0.75. In the second row tiers 3 and 2 have no speaker, so tier 1 is
        // drawn; its silence takes three draws in four, which return none of the barks. Weight 0
        // and tier -1 are never drawn. With 4000 draws a share of 0.25 strays by about 0.007, so
        // 0.05 leaves ample room for chance.
        for (int i = 0; i < bank.Count; i++) Assert.Equal(shares[i], said.Count(bark => bark == bank[i]) / 4000.0, tolerance: 0.05);
    }

    [Fact]
    public void Barks_wait_for_a_dialogue_and_then_stack_up_and_fade()
    {
        using var play = Play.Scene("tests/story");
        var cue = new Event<Unit>();
        var call = Said(on: cue, new BarkDefinition { BarkTags = [Red], BarkText = "Knock knock." });
        // The reply needs the call itself as its "replyTo", so the call has to be made first. It
        // comes due 1 second after it, without a cue from the test.
        var answer = new BarkDefinition { BarkTags = [Red], BarkText = "Who is there?", Reply = true }
            .With("triggers", new List<IBarkTrigger> { new ReplyTrigger().With("replyTo", call).With("waitTime", 1f) });
        Teach(play, Red, call, answer, call);
        var lines = play.Ui.Find("barks/lines");

        play.Service<DialogueService>().SetDialogue(Teaching.Lines(null, "Hush."));
        // This firing falls into the dialogue and must put nothing on screen, not even an empty
        // panel.
        cue.Publish(Unit.Default);
        play.For(1);
        Assert.Empty(lines.Children);
        play.Service<DialogueService>().SetDialogue(null);
        // The call is registered twice and now fires twice in a row, and still the check of the
        // panels below finds a single "bark" beside the "reply".
        cue.Publish(Unit.Default);
        cue.Publish(Unit.Default);
        var place = (UiRect)lines.Transform;
        float left = place.ToWorld(new Vector3(place.LocalMin, 0)).X;
        bool wasRead = false;
        for (int frame = 0; frame < 42; frame++)
        {
            play.Frame();
            // Frames before the line is there are skipped, so wasRead is needed: without it the
            // loop would also pass if the line never came.
            if (!play.Ui.Texts().Contains("Knock knock.")) continue;
            wasRead = true;
            Assert.InRange(lines.GetAllBelow<Label>()[0].Rect.Centre.X, left, GameScreen.Width); // never on its way there
        }
        Assert.True(wasRead);
        cue.Publish(Unit.Default); // the line is still there to be read
        play.For(1.9f);
        // The reply takes the place at 0, and the older line has made room by moving to 98. The
        // cue just before has added no third panel.
        Assert.Equal([("bark", 98f), ("reply", 0f)],
            lines.Children.Select(panel => (panel.Name, ((UiRect)panel.Transform).AnchoredPosition.Y)));
        Assert.Contains("Who is there?", play.Ui.Texts());
        play.For(4);
        // Panels may stay among the children after they have faded, so what counts is that none is
        // active.
        Assert.DoesNotContain(lines.Children, panel => panel.Active);
    }

    [Theory]
    [InlineData(0, false, false)]
    [InlineData(0, true, true)]
    [InlineData(1, false, true)]
    public void Only_an_answer_or_what_matters_more_joins_a_line_that_can_be_read(int tier, bool answers, bool joins)
    {
        // Both lines belong to the same speaker. With the same tier and no reply the second is
        // kept out, while being a reply or standing one tier higher lets it in beside the first.
        using var play = Play.Scene("tests/story");
        var (first, second) = (new Event<Unit>(), new Event<Unit>());
        Teach(play, Red,
            Said(on: first, new BarkDefinition { BarkTags = [Red], BarkText = "Knock knock." }),
            Said(on: second, new BarkDefinition { BarkTags = [Red], BarkText = "Nice hat.", BarkTier = tier, Reply = answers }));
        first.Publish(Unit.Default);
        play.For(1);
        second.Publish(Unit.Default);
        play.For(1);
        Assert.Contains("Knock knock.", play.Ui.Texts());
        Assert.Equal(joins, play.Ui.Texts().Contains("Nice hat."));
        // Once the first line has had its time, the second is heard in each of the three cases. So
        // it was the line on screen that kept it out, not its own tier.
        play.For(5);
        second.Publish(Unit.Default);
        play.For(1);
        Assert.Contains("Nice hat.", play.Ui.Texts());
    }

    [Fact]
    public void In_a_fight_each_line_can_be_read_before_another_takes_its_place()
    {
        using var play = Play.Scene("tests/story");
        // Even a line of tier 5 has to wait here. Its cue fires once, at 1 second; at 3 seconds
        // the long line still stands alone, and at 5 the other has taken its place, so it was kept
        // and not dropped.
        var (first, second) = (Call(play, "Knock knock. Is that a door, or is it a wall?"), Call(play, "Nice hat.", tier: 5));
        first();
        play.For(1);
        second();
        play.For(2);
        Assert.Equal(["Knock knock. Is that a door, or is it a wall?"], Heard(play));
        play.For(2);
        Assert.Equal(["Nice hat."], Heard(play));
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void Whoever_falls_says_no_more_unless_it_is_about_that(bool isLastWord, int stays)
    {
        using var play = Play.Scene("tests/story");
        var (barks, cue) = (play.Service<BarkService>(), new Event<Unit>());
        var speaker = new SpeakerDefinition("", null, default, [Red]);
        barks.RegisterSpeaker(speaker);
        barks.RegisterBarkBank([Said(on: cue, new BarkDefinition { BarkTags = [Red], BarkText = "Soon I glow.", AllowDeadSpeaker = isLastWord })]);
        cue.Publish(Unit.Default);
        play.For(1);
        Assert.Single(Heard(play));
        barks.MarkSpeakerAsDead(speaker);
        // One frame is enough: the line of the fallen is taken away at once instead of living out
        // its time. With AllowDeadSpeaker it stays.
        play.Frame();
        Assert.Equal(stays, Heard(play).Count());
    }

    [Fact]
    public void Nobody_speaks_while_a_great_blow_is_wound_up()
    {
        using var play = Play.Scene("tests/story");
        var chat = Call(play, "Nice hat.");
        var blow = GreatBlows.Of(play.Foe("staring-portrait")).First();
        blow.StartChannelling(play.Hero("Bruna").Stats);
        chat();
        // The wait ends with whichever comes first, the end of the casting or a spoken line. If
        // somebody spoke too early, the phase would still be Casting and the next check would
        // fail.
        play.Until(() => blow.Phase != AbilityPhase.Casting || Heard(play).Any(), seconds: 10);
        Assert.NotEqual(AbilityPhase.Casting, blow.Phase);
        play.For(1);
        // The cue fired once, during the blow, so the line must have been kept until the blow was
        // over.
        Assert.Equal(["Nice hat."], Heard(play));
    }

    /// <summary>With the foe's own lines: whoever looks at a candle learns what puts it out.</summary>
    [Theory]
    [InlineData("candlewick/level-1", "candlewick/level-1-advice")]
    [InlineData("wildcards/piggy-bank", "wildcards/piggy-bank")]
    public void How_to_fight_a_foe_is_told_before_its_first_great_blow(string name, string advice)
    {
        using var play = Play.Scene("tests/story");
        play.Hero("Bruna");
        play.Service<BarkService>().RegisterBarkBank([play.Asset<BarkDefinition>($"barks/{advice}")]);
        var foe = play.Foe(name);
        play.For(1);
        Assert.Single(Heard(play));
        // A line on screen would not prove that it came first, so the blows are looked at in the
        // same moment: none may have reached Casting yet.
        Assert.All(GreatBlows.Of(foe), static blow => Assert.NotEqual(AbilityPhase.Casting, blow.Phase));
    }

    /// <summary>A new player has never seen these words, and asks what happens to whom.</summary>
    [Theory]
    [InlineData("vulture", "vulture/stares", BlowAnswer.Either)]
    [InlineData("candlewick/night-light", "candlewick/night-light-advice", BlowAnswer.Strike)]
    public void What_a_foe_is_about_to_do_is_told_and_no_clock_runs_until_it_is_read(string name, string advice, BlowAnswer answer)
    {
        using var play = Play.Scene("tests/story");
        var bruna = play.Hero("Bruna").Stats;
        play.Service<BarkService>().RegisterBarkBank([play.Asset<BarkDefinition>($"barks/{advice}")]);
        var foe = play.Foe(name);
        // The foe can have several great blows. The one whose answer fits the row is taken,
        // because that is the blow whose charge and phase the test follows.
        var blow = GreatBlows.Of(foe).First(blow => GreatBlows.AnswerTo(blow) == answer);
        play.For(1);
        Assert.Empty(Heard(play));
        // Nothing was said in the first second. Half of Bruna's health and a full charge now bring
        // the advice within 0.8 seconds.
        bruna.SetHealth(0.5f * bruna.GetMaxHealth());
        blow.ChargeModule.FullyCharge();
        play.For(0.8f);
        string line = Assert.Single(Heard(play));
        play.For(0.8f * ReadingTime.Of(line));
        Assert.Equal([line], Heard(play));
        Assert.NotEqual(AbilityPhase.Casting, blow.Phase);
        // The blow may not start before 0.8 of the reading time has passed and has to start within
        // another 0.4. For a line that takes 5 seconds to read, that means no casting at 4 seconds
        // and casting by 6.
        play.Until(() => blow.Phase == AbilityPhase.Casting, seconds: 0.4f * ReadingTime.Of(line));
    }

    /// <summary>A line that no realm and no hero knows is never heard, and nobody would notice.</summary>
    [Fact]
    public void Every_bark_is_known_in_a_realm_or_to_a_hero()
    {
        using var play = Play.Boot();
        var known = play.Assets.All<DungeonInstanceDefinition>().SelectMany(static realm => realm.DungeonBarks)
            .Concat(play.Assets.All<CharacterConfig>().SelectMany(static hero => hero.CharacterBarks)).ToHashSet();
        Assert.NotEmpty(known);
        // The check works on the names of the barks left over, so that a failure says which ones
        // nobody knows. A bark counts as known if one realm or one hero lists it.
        Assert.Empty(play.Assets.All<BarkDefinition>().Where(bark => !known.Contains(bark)).Select(static bark => bark.AssetName));
    }

    /// <summary>Or a card's red hand would turn grey without a word.</summary>
    [Fact]
    public void Every_mini_boss_who_remembers_a_trick_says_so()
    {
        using var play = Play.Boot();
        var said = play.Assets.All<BarkDefinition>().Where(static bark => bark.TellsRule)
            .SelectMany(static bark => bark.BarkTags).ToHashSet();
        var wary = play.Assets.All<EnemyConfig>().Where(static foe => foe is { IsWary: true, IsMiniBoss: true }).ToList();
        // Assert.All passes on an empty list, so without this line the test would prove nothing if
        // no foe were both wary and a mini-boss. One tag shared with a bark that tells a rule is
        // enough for each of them.
        Assert.NotEmpty(wary);
        Assert.All(wary, foe => Assert.True(foe.EntityTags.Any(said.Contains), foe.Name));
    }

    [Theory]
    [InlineData("rook", "Is that a door?", "voice-deep-ask")]
    [InlineData("bruna", "That is a door.", "voice-warm-talk")]
    [InlineData("dust-bunny", "Achoo.", "voice-bright-talk")]
    public void A_bark_is_heard_in_the_voice_of_its_speaker(string name, string text, string voice)
    {
        using var play = Play.Scene("tests/story");
        var tag = play.Asset<EntityTag>("tags/speakers/" + name);
        var cue = new Event<Unit>();
        // The speaker gets the authored tag, by which the voice is found. The rows also cover the
        // tone: the text with a question mark expects "ask", those with a full stop expect "talk".
        Teach(play, tag, Said(on: cue, new BarkDefinition { BarkTags = [tag], BarkText = text }));
        cue.Publish(Unit.Default);
        play.For(0.6f);
        Assert.Contains(voice, play.Loop.Scenes.FindAll<AudioSource>().Where(static source => source.IsPlaying)
            .Select(static source => source.Clip!.Sound));
    }

    [Fact]
    public void The_lines_of_a_bark_take_turns()
    {
        using var play = Play.Scene("tests/story");
        var cue = new Event<Unit>();
        Teach(play, Red, Said(on: cue, new BarkDefinition { BarkTags = [Red], BarkText = "Knock knock.\nRing ring." }));
        // A line break in BarkText separates the lines. The third cue expects the first line
        // again, so the turns start over after the last one.
        foreach (string line in (string[])["Knock knock.", "Ring ring.", "Knock knock."])
        {
            cue.Publish(Unit.Default);
            play.For(1);
            Assert.Equal([line], play.Ui.Texts().Where(static text => text.EndsWith('.')));
            // The wait lets the line go away before the next cue; otherwise the old line would
            // still be among the texts and the check for a single one would fail.
            play.For(6);
        }
    }

    [Fact]
    public void Each_trigger_fires_at_its_moments_and_at_no_other()
    {
        using var play = Play.Scene("tests/story");
        var (bruna, odell) = (play.Hero("Bruna"), play.Hero("Odell"));
        var chair = play.Asset<EnemyConfig>("foes/creaky-chair");
        var (rooms, room) = (play.Service<EncounterService>(), play.Asset<EncounterConfig>("encounters/first-fight"));
        // The names come out sorted and once each, however often a trigger fires. Expected strings
        // therefore have to be written in ordinal order, such as "anyDown brunaDown sole".
        var fired = new SortedSet<string>(StringComparer.Ordinal);
        var triggers = new Dictionary<string, BaseTrigger>
        {
            ["brunaDown"] = new CharacterDefeatedTrigger().With("optionalCharacter", bruna.Config),
            ["anyDown"] = new PlayerDefeatedTrigger(),
            ["sole"] = new SoleSurvivorTrigger(),
            ["healed"] = new CharacterHealedTrigger().With("character", bruna.Config),
            ["low"] = new HealthBelowPercentageTrigger().With("character", bruna.Config).With("healthBelowPercentage", 0.3f),
            ["available"] = new SpeakerAvailableTrigger().With("character", odell.Config),
            ["chair"] = new EnemyPresentTrigger().With("enemy", chair),
            ["chairLine"] = new EnemyBelowHealthTrigger().With("enemy", chair),
            ["chairDown"] = new EnemyDefeatedTrigger().With("optionalEnemyConfig", chair),
            ["brunasBlow"] = new EnemyDefeatedTrigger().With("optionalCharacter", bruna.Config),
            ["dialogue"] = new DialogueStartedTrigger(),
            ["event"] = new EncounterEventTrigger(),
            ["room"] = new EncounterStartedTrigger().With("optionalEncounterConfig", room),
            ["chest"] = new ChestOpenedTrigger(),
            ["painted"] = new StatusTrigger().With("status", play.Asset<StatusEffect>("statuses/painted")),
        };
        using var watches = new CompositeDisposable();
        BaseStats foe = null!;

        // Subscribing is a step of its own, since a trigger may fire at once: Odell is there
        // already, so "available" does.
        After("available",
            () => triggers.ToList().ForEach(each => watches.Add(each.Value.ObserveTrigger().Subscribe(_ => fired.Add(each.Key)))));
        After("", () => Get("soaked"));
        After("painted", () => Get("painted"));
        // Losing 80 per cent of her health fires nothing in this step. "low" comes with the next
        // change, a gain of 20, which in turn is too little for "healed"; half of her full health
        // is enough.
        After("", () => bruna.Stats.Change(-0.8f * bruna.Stats.Health));
        After("low", () => bruna.Stats.Change(20));
        After("healed", () => bruna.Stats.Change(bruna.Stats.GetMaxHealth() / 2));
        After("chair chairLine", () => foe = play.Foe("creaky-chair"));
        After("", () => foe.Change(-0.5f * foe.Health));
        // Odell fells the chair, so "brunasBlow" has to stay silent. In the next step Bruna fells
        // another foe, and "chairDown" has to stay silent. Each step thus tests one optional
        // filter of the same kind of trigger.
        After("chairDown chairLine", () => foe.Fell(odell.Stats));
        After("brunasBlow", () => play.Foe("dust-bunny").Fell(bruna.Stats));
        // Odell falls while Bruna stands and is then revived, so that Bruna can fall while he
        // stands. Without the revival the second fall would leave nobody over, and "sole" could
        // not be tested both ways.
        After("anyDown sole", () => odell.Stats.Fell());
        After("available", () => odell.Stats.Change(100));
        After("anyDown brunaDown sole", () => bruna.Stats.Fell());
        After("dialogue", () => play.Service<DialogueService>().SetDialogue(Teaching.Lines(null, "Hush.")));
        After("", () => rooms.SetEncounter(new EncounterConfig(), startNewEncounter: true));
        After("room", () => rooms.SetEncounter(room, startNewEncounter: false));
        After("", rooms.ClearEvent);
        After("event", rooms.TriggerEvent);
        After("chest", () => play.Service<ChestService>().ChestOpened(null, default));

        void Get(string status)
        {
            // The blow changes health by 0 and merely carries the status, so no trigger about
            // health gets in the way.
            var blow = new HealthChangedSource(bruna.Stats, 0);
            blow.SetAppliedStatusEffect(null, new StatusEffectConfig(play.Asset<StatusEffect>($"statuses/{status}"), -1, isMultiplier: false, 5));
            bruna.Stats.ModifyHealth(blow);
        }

        void After(string expected, Action happens)
        {
            fired.Clear();
            happens();
            Assert.Equal(expected, string.Join(' ', fired));
        }
    }

    /// <summary>Lines about how a foe is doing come due as well when it steps in.</summary>
    [Fact]
    public void A_foe_steps_in_with_a_line_of_its_arrival()
    {
        using var play = Play.Scene("tests/story");
        var barks = play.Service<BarkService>();
        barks.ClearBarks();
        barks.RegisterBarkBank(play.Assets.All<BarkDefinition>());
        foreach (string foe in (string[])["madame-avalanche", "count-attendance", "landlord", "sandmaster"])
        {
            // What the foe before has made due is cleared first, or it could be drawn instead of
            // the arrival of this one. For the same reason each foe is destroyed at the end of its
            // turn.
            barks.ClearActiveBarks();
            var stats = play.Foe(foe);
            Assert.EndsWith("arrives", barks.ChooseActiveBark()?.AssetName);
            stats.Object.DestroyNow();
        }
    }

    /// <summary>What a great boss does to the squad in the second act is no use without a word about what to do.</summary>
    [Fact]
    public void A_great_boss_tells_what_has_come_over_the_squad()
    {
        using var play = Play.Scene("tests/story");
        var barks = play.Service<BarkService>();
        barks.ClearBarks();
        barks.RegisterBarkBank(play.Assets.All<BarkDefinition>());
        play.Foe("madame-avalanche");
        // The arrival of the boss has made lines due as well. They are cleared, so that what is
        // chosen below was brought up by the snow heap.
        barks.ClearActiveBarks();
        play.Foe("madame-avalanche/snow-heap");
        Assert.EndsWith("snowed-in", barks.ChooseActiveBark()?.AssetName);
    }

    /// <summary>Players read how to break his castle when they had broken it.</summary>
    [Fact]
    public void The_sandmaster_tells_of_his_castle_before_it_stands()
    {
        using var fight = new QuietFight();
        var barks = fight.Play.Service<BarkService>();
        barks.ClearBarks();
        barks.RegisterBarkBank([fight.Play.Asset<BarkDefinition>("barks/sandmaster/tower")]);
        fight.GetReady();
        var foe = fight.Foe("sandmaster");
        foe.SetHealth(0.75f * foe.GetMaxHealth());
        bool isTold = false;
        using var told = barks.ObserveBarkedBark().Subscribe(_ => isTold = true);
        // The shield stands for the castle. The subscription was made before this wait, so isTold
        // shows whether the bark had been said by the time the shield appeared.
        fight.Play.Until(() => foe.Shield > 0, 15);
        Assert.True(isTold);
    }

    /// <summary>He had called out "Statues!", players kept still, and then his sign told them to break his castle.</summary>
    [Fact]
    public void Who_has_told_players_to_wait_does_that_before_a_new_part_of_the_fight()
    {
        using var fight = new QuietFight();
        var barks = fight.Play.Service<BarkService>();
        barks.ClearBarks();
        barks.RegisterBarkBank([fight.Play.Asset<BarkDefinition>("barks/sandmaster/statues")]);
        fight.GetReady();
        var foe = fight.Foe("sandmaster");
        foe.SetHealth(0.9f * foe.GetMaxHealth());
        bool isTold = false;
        using var told = barks.ObserveBarkedBark().Subscribe(_ => isTold = true);
        fight.Play.Until(() => isTold, 60);
        // At this health the castle comes, as the test before shows. The drop is made right after
        // the call for statues, so the two compete.
        foe.SetHealth(0.75f * foe.GetMaxHealth());
        string[] called = [];
        // The condition also stores the names of the blows being cast, and the wait ends at the
        // first moment there is one. That has to be Statues alone; the shield may follow only
        // after it.
        fight.Play.Until(() => (called = [.. GreatBlows.Of(foe).Where(static blow => blow.Phase == AbilityPhase.Casting).Select(static blow => blow.Name)])
            .Length > 0, 6);
        Assert.Equal(["Statues"], called);
        fight.Play.Until(() => foe.Shield > 0, 10);
    }

    [Fact]
    public void What_a_foe_has_said_is_gone_as_soon_as_another_asks_for_something_else()
    {
        using var play = Play.Scene("tests/story");
        var bruna = play.Hero("Bruna").Stats;
        play.Service<BarkService>().RegisterBarkBank([play.Asset<BarkDefinition>("barks/vulture/stares")]);
        var blow = GreatBlows.Of(play.Foe("vulture")).First(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Either);
        bruna.SetHealth(0.5f * bruna.GetMaxHealth());
        blow.ChargeModule.FullyCharge();
        play.Until(() => Heard(play).Any(), seconds: 2);
        // Another foe starts its own great blow at Bruna. The vulture's line was read a moment ago
        // and would normally stand longer, but must be gone within 0.2 seconds.
        GreatBlows.Of(play.Foe("creaky-chair")).First().StartChannelling(bruna);
        play.For(0.2f);
        Assert.Empty(Heard(play));
    }

    [Fact]
    public void A_cooldown_passes_one_firing_on_after_a_quiet_time()
    {
        using var play = Play.Scene("tests/story");
        int calm = 0, hectic = 0;
        // With a timeout of 3 the trigger is ready at 3 and 6 seconds, and each firing is passed
        // on after 2 quiet seconds, at 5 and 8. That gives none at 4.8 and two at 8.3. With a
        // timeout of 1 the next firing always comes before the 2 seconds are over, so nothing gets
        // through.
        using var first = new TimeTrigger().With("timeout", 3f).With("cooldown", 2f).ObserveTrigger().Subscribe(_ => calm++);
        using var second = new TimeTrigger().With("timeout", 1f).With("cooldown", 2f).ObserveTrigger().Subscribe(_ => hectic++);
        play.For(4.8f);
        Assert.Equal(0, calm);
        play.For(3.5f);
        Assert.Equal((2, 0), (calm, hectic));
    }

    /// <summary>There is one speaker, and nobody knows any other lines.</summary>
    private static void Teach(Play play, EntityTag speaker, params BarkDefinition[] lines)
    {
        var barks = play.Service<BarkService>();
        // Clearing has to come first, as it would otherwise take away the lines registered here.
        barks.ClearBarks();
        barks.RegisterSpeaker(new SpeakerDefinition("speaker", null, default, [speaker]));
        barks.RegisterBarkBank(lines);
        play.Service<EncounterService>().ClearEvent();
    }

    /// <summary>
    /// The member is named by a string, which the compiler does not check, so renaming it means
    /// changing it here too. The definition is returned for use in a bank or as the target of a
    /// reply.
    /// </summary>
    private static BarkDefinition Said(Observable<Unit> on, BarkDefinition line) => line.With("triggers", new List<IBarkTrigger> { new Cue(on) });

    /// <summary>Makes this the only line of somebody new.</summary>
    /// <returns>Has it called out.</returns>
    private static Action Call(Play play, string text, int tier = 0, string speaker = "")
    {
        // Each call makes a tag of its own, so the line finds its one new speaker and no speaker
        // of an earlier call.
        var (cue, tag) = (new Event<Unit>(), new EntityTag());
        play.Service<BarkService>().RegisterSpeaker(new SpeakerDefinition(speaker, null, default, [tag]));
        play.Service<BarkService>().RegisterBarkBank([Said(on: cue, new BarkDefinition { BarkTags = [tag], BarkText = text, BarkTier = tier })]);
        return () => cue.Publish(Unit.Default);
    }

    /// <summary>What can be read of it just now.</summary>
    private static IEnumerable<string> Heard(Play play) =>
        play.Ui.Find("barks/lines").GetAllBelow<BarkPanel>().Select(static panel => panel.Line);

    private SpeakerDefinition Speaker(params EntityTag[] tags)
    {
        var speaker = new SpeakerDefinition("", null, default, tags);
        _barks.RegisterSpeaker(speaker);
        return speaker;
    }

    private sealed class Cue(Observable<Unit> firings) : IBarkTrigger
    {
        public Observable<Unit> ObserveTrigger() => firings;
    }
}
