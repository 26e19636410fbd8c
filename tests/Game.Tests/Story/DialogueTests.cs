/*
 * Drives dialogues through their service without looking at the screen: a test subscribes to the
 * model, hands over lines or a graph, and where it wants to go on calls OnContinuePressed itself.
 * The model is null when nobody speaks. Held to here are the way through a branching graph, the
 * callback at the end, and who speaks when anybody of the party may. The last test stands apart
 * and asks a hint database for texts by context.
 */
using R3;
using Talvik.Dialogue;
using Talvik.Hints;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Run;
using Talvik.Squad;
using Talvik.Worlds;

namespace Game.Tests.Story;

public class DialogueTests
{
    [Theory]
    [InlineData(true, "Hello. / I know that bottle. / Goodbye.")]
    [InlineData(false, "Hello. / What a strange bottle. / Goodbye.")]
    public void A_dialogue_takes_the_way_that_suits_the_squad(bool isThere, string expected)
    {
        using var play = Play.Scene("hub");
        Guid[] ids = [.. Enumerable.Range(0, 5).Select(_ => Guid.NewGuid())];
        // The second node says nothing itself; it asks whether its speaker is in the squad and
        // leads to the first of its two links if so, to the second if not. A new CharacterConfig
        // is nobody in the squad, so false takes ids[3].
        var graph = new DialogueGraph
        {
            Nodes =
            [
                new() { ID = ids[0], Text = "Hello.", ConnectingIDs = [ids[1]], IsStartingNode = true },
                new() { ID = ids[1], NodeType = DialogueNodeType.HasSpeaker, Speaker = isThere
                    ? play.Service<SquadService>().CurrentSquadCharacters[^1]
                    : new CharacterConfig(), ConnectingIDs = [ids[2], ids[3]] },
                new() { ID = ids[2], Text = "I know that bottle.", ConnectingIDs = [ids[4]] },
                new() { ID = ids[3], Text = "What a strange bottle.", ConnectingIDs = [ids[4]] },
                new() { ID = ids[4], Text = "Goodbye." },
            ],
        };
        var dialogues = play.Service<DialogueService>();
        DialogueScreenModel? line = null;
        int ended = 0;
        dialogues.ObserveDialogueScreenModel().Subscribe(model => line = model);
        dialogues.SetDialogue(graph, () => ended++);

        var said = new List<string>();
        while (line != null)
        {
            // The branching node must not show up as a line: three are said, so MoreDialogue is
            // true at counts 0 and 1 and false at 2.
            Assert.Equal((said.Count == 0, said.Count < 2), (line.FirstDialogue, line.MoreDialogue));
            said.Add(line.SpeakerDialogue);
            line.OnContinuePressed!();
        }
        Assert.Equal(expected, string.Join(" / ", said));
        Assert.Equal(1, ended);

        dialogues.SetDialogue(graph, () => ended++);
        // Null takes a dialogue away without finishing it, so its callback stays uncalled and the
        // count remains 1.
        dialogues.SetDialogue(null);
        Assert.Null(line);
        Assert.Equal(1, ended);
    }

    [Fact]
    public void Whoever_waits_for_a_dialogue_to_end_can_begin_the_next_one_at_once()
    {
        using var play = Play.Boot();
        var dialogues = play.Service<DialogueService>();
        DialogueScreenModel? line = null;
        List<string> ended = [];
        dialogues.ObserveDialogueScreenModel().Subscribe(model => line = model);
        dialogues.SetDialogue(Teaching.Lines(null, "Hello."), () => ended.Add("Hello."));
        // The new dialogue begins while the old one is still being closed, and the closing must
        // not wipe it out. Without Take(1) the end of the second would begin it anew.
        dialogues.ObserveDialogueActive().Where(static talks => !talks).Take(1)
            .Subscribe(_ => dialogues.SetDialogue(Teaching.Lines(null, "And another thing."), () => ended.Add("And another thing.")));
        line!.OnContinuePressed!();
        Assert.Equal("And another thing.", line?.SpeakerDialogue);
        Assert.Equal(["Hello."], ended);
    }

    [Fact]
    public void Nobody_of_the_party_answers_themselves()
    {
        using var play = Play.Boot();
        play.Visit("tabs/realms", settle: 1);
        play.Visit("pages/haunted-house/card", settle: 1);
        play.Service<LevelEntryService>().EnterDungeon(play.Service<DungeonService>().CurrentDungeon!);
        play.WaitFor(() => play.Service<IPartyService>().LocalPlayerPartyValue is { Members.Length: 3 });
        var dialogues = play.Service<DialogueService>();
        string? speaker = null;
        dialogues.ObserveDialogueScreenModel().Subscribe(model => speaker = model?.SpeakerName);
        // Twenty tries, so that a choice which varies would be likely to betray itself. Pim and
        // Odell have lines of their own in the graph, which leaves Bruna, though no link leads to
        // those lines.
        for (int i = 0; i < 20; i++)
        {
            dialogues.SetDialogue(new DialogueGraph
            {
                Nodes =
                [
                    new() { ID = Guid.NewGuid(), Text = "Something's fizzing upstairs.", IsStartingNode = true, AnyPartySpeaker = true },
                    new() { ID = Guid.NewGuid(), Text = "That's mine!", Speaker = play.Student("pim") },
                    new() { ID = Guid.NewGuid(), Text = "That will be one of Pim's.", Speaker = play.Student("odell") },
                ],
            });
            Assert.Equal("Bruna", speaker);
            dialogues.SetDialogue(null);
        }
    }

    [Fact]
    public void Hints_suit_all_that_is_asked_for()
    {
        var hints = new GameHintDatabase().With("hints", new List<GameHint>
        {
            new() { Text = "both", Context = HintContext.SplashScreen | HintContext.FailureScreen },
            new() { Text = "start", Context = HintContext.SplashScreen },
            new() { Text = "both", Context = HintContext.SplashScreen | HintContext.FailureScreen },
        });
        Assert.Equal(["both", "start", "both"], hints.GetHints(HintContext.SplashScreen));
        // A hint must carry all the flags asked for, so "start" falls out here. The number is an
        // upper limit: 0 gives none, and with no flag asked for all three hints suit but 2 come
        // back.
        Assert.Equal(["both", "both"], hints.GetHints(HintContext.SplashScreen | HintContext.FailureScreen, 2));
        Assert.Empty(hints.GetHints(HintContext.LoadingScreen));
        Assert.Empty(hints.GetHints(HintContext.SplashScreen, 0));
        Assert.Equal(2, hints.GetHints(0, 2).Count);
    }
}
