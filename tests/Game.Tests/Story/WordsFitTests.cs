/*
 * Puts the game's written words into the labels that show them and lets the interface's Proofread
 * report what doesn't fit; a last test searches the foes' lines for orders to the player. The
 * fitting tests copy a template into the booted screen, write one text after another into it and
 * collect faults, so that one failure lists them all. Each then writes a text that is far too long
 * and expects a fault, because a check that reads nothing would otherwise pass.
 */
using System.Text.RegularExpressions;
using Engine.Content;
using Engine.Objects;
using Engine.Ui;
using Talvik.Barks;
using Talvik.Dialogue;
using Talvik.Entities;
using Talvik.Hints;
using Talvik.Roster;
using Talvik.Screens.Heroes;
using Talvik.Screens.Run;
using Talvik.SkillTree;

namespace Game.Tests.Story;

/// <summary>Most of these lines come by chance or only for certain squads, so no walk through the screens meets them all.</summary>
public class WordsFitTests
{
    [Fact]
    public void Every_bark_hint_and_line_of_dialogue_fits_its_paper()
    {
        using var play = Play.Boot();
        var tabs = play.Ui.Find("screen/tabs");
        tabs.Active = play.Ui.Find("signs").Active = false; // they are never there together with these papers
        // Groups the dialogues by IsSmall: true goes to both the small and the fight template
        // below, false to the large one.
        var dialogues = play.Assets.All<DialogueGraph>()
            .ToLookup(static dialogue => dialogue.IsSmall, static dialogue => dialogue.Nodes.Select(static node => node.Text));
        var bosses = play.Assets.All<EnemyConfig>().Where(static foe => foe.LeadsFight);
        List<TextFault> faults =
        [
            .. Write("widgets/story/reply", "slip/text",
                play.Assets.All<BarkDefinition>().SelectMany(static bark => bark.BarkText.Split('\n'))),
            .. Write("widgets/fight/first-words", "words/text", bosses.SelectMany(static boss => boss.FirstWords.Split('\n'))),
            .. Write("widgets/fight/first-words", "name", bosses.Select(static boss => boss.Name)),
            .. Write("screens/download", "hint/text", play.Service<HintService>().GetHintsForScreenContext(HintContext.SplashScreen)),
            .. Write("screens/story/dialogue", "place/stage/box/line", dialogues[false].SelectMany(static lines => lines)),
            .. Write("screens/story/dialogue-small", "place/stage/box/line", dialogues[true].SelectMany(static lines => lines)),
            .. Write("screens/story/dialogue-fight", "place/stage/box/line", dialogues[true].SelectMany(static lines => lines)),
            .. WriteTurns("widgets/run/room-sign", "line"),
            .. WriteTurns("widgets/run/room-sign-healing", "line"),
            .. WriteTurns("widgets/run/room-sign-mini-boss", "line"),
            .. WriteTurns("widgets/run/auto-notice", "line"),
            .. WriteTurns("widgets/run/photo-page", "caption"),
            .. WriteTurns("widgets/realms/side-path-card", "open/finds/open"),
            .. WriteTurns("screens/realms/level-up", "popup/line/text"),
            .. Write("screens/run/doors", "speaker/line", CommentsOnDoors(play)),
        ];
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        // These templates carry their alternative lines in the label's own text, one to a row, so
        // the texts to try are read from the label before Write fills a copy.
        List<TextFault> WriteTurns(string template, string path) =>
            Write(template, path, play.Asset<Template>(template).Root.Find(path)!.Get<Label>()!.Text.Split('\n'));

        List<TextFault> Write(string template, string path, IEnumerable<string?> texts)
        {
            // Works on a copy beside the tabs, so the template asset keeps its own text for later
            // reads.
            var paper = play.Asset<Template>(template).Root.Copy(tabs.Parent!);
            // Only some templates have a retry part, hence the null check.
            paper.Find("retry")?.Active = false;
            var label = paper.Find(path)!.Get<Label>()!;
            List<TextFault> found = [];
            foreach (string? text in texts)
            {
                label.Text = text ?? "";
                // Counts only faults of the label being filled; those elsewhere on the screen are
                // left out here.
                found.AddRange(play.Ui.Proofread().Where(fault => fault.Path == label.Object.ToString()));
            }
            label.Text = string.Join(' ', Enumerable.Repeat("far too long", 60));
            Assert.Contains(play.Ui.Proofread(), fault => fault.Path == label.Object.ToString()); // the paper is really being read
            // Hides this paper before the next is copied in, so the two are never laid out
            // together.
            paper.Active = false;
            return found;
        }
    }

    [Fact]
    public void The_note_of_every_skill_has_room_for_what_it_does_and_what_its_next_level_does()
    {
        using var play = Play.Boot();
        play.Ui.Find("screen/tabs").Active = false;
        // Two would offer the same buttons to lessons.
        play.Loop.Scenes.FindAll<SkillTreeNodePurchaseViewModel>(withInactive: true)[0].Object.Destroy();
        play.For(0.1f);
        var note = play.Asset<Template>("screens/heroes/skill-purchase").Root.Copy(play.Ui.Find("screen").Parent!);
        // Hides the other parts of the panel, leaving the two texts to be measured by themselves.
        foreach (string other in (string[])["requires", "price", "too-dear", "mastered"]) note.Find($"panel/{other}")!.Active = false;
        var (does, next) = (note.Find("panel/words/text")!.Get<Label>()!, note.Find("panel/words/next")!.Get<Label>()!);
        List<string> faults = [];
        // A hero's skills are the branches of the tree, its base skill and its supercharge
        // modifier; every node of each is one level to try.
        var skills = play.Assets.All<CharacterConfig>().Select(static hero => hero.SkillTree!)
            .SelectMany(static tree => tree.Branches.Append(tree.BaseSkill).Append(tree.SuperchargeModifier));
        foreach (var level in skills.SelectMany(static skill => skill.SkillTreeNodes))
        {
            var words = new SkillTreeNodePurchaseModel(null!, level);
            (does.Text, next.Text) = (words.NodeDescription, words.NodeNextLevelDescription);
            // A level without words for a next one hides that label, so it takes part in the
            // layout only when it has something to say.
            next.Object.Active = next.Text.Length > 0;
            // Any fault on the screen counts here, not just one in these two labels, so whatever
            // else is showing must be free of faults.
            if (play.Ui.Proofread().Count > 0) faults.Add($"{does.Text}\n    {next.Text}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
        // Builds on the words the loop left behind, making them more than twice as long, and gives
        // both labels the same text.
        does.Text += " And much more." + does.Text;
        next.Object.Active = true;
        next.Text = does.Text;
        Assert.NotEmpty(play.Ui.Proofread()); // the note is really being read
    }

    /// <summary>Signs and cards give orders, and players could not tell one in a bubble from a joke.</summary>
    [Fact]
    public void No_foe_says_what_to_press()
    {
        using var play = Play.Boot();
        var foes = play.Assets.All<EnemyConfig>();
        // A bark counts as a foe's when it shares at least one tag with any enemy; the foes' first
        // words are added to these.
        string[] lines = [.. play.Assets.All<BarkDefinition>().Where(bark => bark.BarkTags.Any(tag => foes.Any(foe => foe.EntityTags.Contains(tag))))
            .SelectMany(static bark => bark.BarkText.Split('\n')), .. foes.SelectMany(static foe => foe.FirstWords.Split('\n'))];
        // Guards against a search through next to nothing, for instance when tags no longer match,
        // which would pass without proving anything.
        Assert.True(lines.Length > 500);
        // Verbs such as "stop" count only after "don't", "nobody" or "please": "please stop" is
        // found, "we never stop" isn't. "Card" and "press" count alone, and "wait" only with its
        // exclamation mark.
        const string orders = @"\b(cards?|press(es)?|only heal(ing)?|(don't|nobody|please) (attack|break|heal|hit|play|smash|stop))\b|\bwait!";
        Assert.DoesNotMatch(new Regex(orders, RegexOptions.IgnoreCase), string.Join('\n', lines));
    }

    private static IEnumerable<string> CommentsOnDoors(Play play)
    {
        var doors = play.Asset<Template>("screens/run/doors").Root.Get<NavigationScreenViewModel>()!;
        // Gathers every authored field that holds a string, so a new comment is checked without
        // being listed here. The placeholder gets a name, to measure the line as it would be shown
        // filled in.
        return AuthoredField.Of(doors.GetType()).Select(field => field.Field.GetValue(doors)).OfType<string>()
            .SelectMany(static comments => comments.Replace("{0}", "Hollis").Split('\n'));
    }
}
