/*
 * Builds tween sequences from a short text form and checks their schedule, their playback and what
 * they report. Sequence splits the text into parts and Part turns each into a tween of one second.
 * The schedule tests play nothing and need no target, while the playback tests step a GameFixture
 * by 0.1 s frames and read the height of a shared Rise.
 */
using Engine.Loop;
using Engine.Objects;
using Engine.Tests;
using Talvik.Common.Tween;
using static Talvik.Common.Tween.ComplexTweener;

namespace Game.Tests.Common;

public class ComplexTweenerTests
{
    private const string Isolated = "Some tweens weren't scheduled, likely because of isolated circular dependencies";

    /// <summary>
    /// Each part lasts 1 s, so b after a with delay 0.5 starts at 1.5. A delay of -2 would give -1
    /// and is cut to 0, and what follows b counts from there. Loops do not lengthen a part for
    /// those who wait: after "a x3", b starts at 1. When a name is repeated, the first one is the
    /// one waited for.
    /// </summary>
    public static TheoryData<string, string, string> Sequences => new()
    {
        // name [after|with other] [delay] for each part -> the times in the order of the schedule, and what is reported
        { "a; b after a 0.5; c with b", "0:0 1:1.5 2:1.5", "" },
        { "c with b; b after a 0.5; a 1", "2:1 1:2.5 0:2.5", "" },
        { "a; b after a -2", "0:0 1:0", "" },
        { "a; b after a -2; c after b", "0:0 1:0 2:1", "" },
        { "a x3; b after a", "0:0 1:1", "" },
        { "a; b with b", "0:0", Isolated },
        { "a; b after c; c after b", "0:0", Isolated },
        { "b after a; a after b", "", "No non-dependant tweens have been found, so tween sequence cannot run" },
        { "", "", "Sequence is empty" },
        { "a; a 2; b with a", "0:0 1:2 2:0", "Ignoring tween name a at index 1 because it's repeated at index 0" },
        { "a; b after ?", "0:0", $"Ignoring empty dependency name at index 1 (b)|{Isolated}" },
        { "a; b after z", "0:0", $"Ignoring dependency with name z at index 1 (b) because no other tween had this name|{Isolated}" },
    };

    [Theory]
    [MemberData(nameof(Sequences))]
    public void Parts_start_when_what_they_wait_for_allows_it(string parts, string expected, string reported)
    {
        var issues = new List<string>();
        Sequence(new ComplexTweener(), parts).BuildTweenSchedule(out var schedules, issue => issues.Add(issue.Text));
        Assert.Equal(expected, string.Join(' ', schedules.Select(schedule => $"{schedule.Index}:{schedule.StartTime}")));
        Assert.Equal(reported, string.Join('|', issues));
    }

    /// <summary>
    /// Part a runs from 0 to 1 s and b from 1.5 to 2.5 s. After 1.4 s only a has played. The 20
    /// frames at scale 0 must add nothing, so 7 more reach 2.1 s, with b a little over half done,
    /// and the last 6 go past the end.
    /// </summary>
    [Fact]
    public void All_parts_play_at_their_times_and_the_first_state_comes_back()
    {
        using var game = new GameFixture();
        var target = new Rise();
        var player = Sequence(new SceneObject("player", game.Scene).Add<ComplexTweener>(), "a; b after a 0.5", target);
        var run = player.PlayTask();
        game.Frames(14, 0.1f);
        Assert.Equal(1, target.Height, 0.001f);
        GameTime.Scale = 0;
        game.Frames(20, 0.1f);
        GameTime.Scale = 1;
        game.Frames(7, 0.1f);
        Assert.InRange(target.Height, 1.4f, 1.7f);
        game.Frames(6, 0.1f);
        Assert.Equal((true, 2), (run.IsCompletedSuccessfully, target.Height));
        player.RestoreState();
        Assert.Equal(0, target.Height);
    }

    [Fact]
    public void Restoring_early_leaves_out_what_has_not_begun()
    {
        using var game = new GameFixture();
        var target = new Rise();
        var player = Sequence(new SceneObject("player", game.Scene).Add<ComplexTweener>(), "a; b after a 1", target);
        player.Play();
        // At 1.5 s a is over and b, due at 2 s, has not begun.
        game.Frames(15, 0.1f);
        player.RestoreState();
        Assert.Equal(0, target.Height);
        // Restoring does not end the run: b still plays from 2 to 3 s and raises the height to 1
        // by itself.
        game.Frames(20, 0.1f);
        Assert.Equal(1, target.Height);
    }

    [Fact]
    public void A_broken_part_is_reported_while_another_plays_for_ever()
    {
        using var game = new GameFixture();
        // A loop count of -1 repeats for ever, so the failure of b must be reported without
        // waiting for a to end.
        var player = Sequence(new SceneObject("player", game.Scene).Add<ComplexTweener>(), "a x-1; b", new Rise());
        player.Tweens[1].With("tweenTarget", new Broken());
        player.Play();
        Assert.Equal(["InvalidOperationException: broken"], game.Problems);
        game.Problems.Clear();
    }

    /// <summary>
    /// Empty entries are dropped, so an empty text gives a sequence without parts.
    /// </summary>
    private static ComplexTweener Sequence(ComplexTweener player, string parts, Rise? target = null) =>
        player.With("tweens", parts.Split("; ", StringSplitOptions.RemoveEmptyEntries).Select(part => Part(part, target)).ToList());

    /// <summary>
    /// Words are taken in a fixed order: name, dependency, loops, delay. A loop count written after
    /// the delay would not be read.
    /// </summary>
    private static ComplexTweener.Tween Part(string text, Rise? target)
    {
        var words = new Queue<string>(text.Split(' '));
        var part = new ComplexTweener.Tween().With("name", words.Dequeue()).With("tweenTarget", target);
        if (words.TryPeek(out string? word) && word is "after" or "with")
        {
            part.With("sequenceDependencyType", words.Dequeue() == "after" ? SequenceDependencyType.OnEnd : SequenceDependencyType.OnStart);
            // A lone "?" becomes an empty name, which is how the text form can express a
            // dependency without one.
            part.With("sequenceDependencyName", words.Dequeue().Trim('?'));
        }
        int loops = words.TryPeek(out word) && word[0] == 'x' ? int.Parse(words.Dequeue()[1..]) : 1;
        return part.With("parameters", Players.Seconds(1, words.TryDequeue(out word) ? float.Parse(word) : 0, loops));
    }
}
