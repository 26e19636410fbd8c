/*
 * Checks how a Tweener moves a Rise through play, stop, restore and cancel, on a clock driven by
 * hand. The helper at the bottom puts a player into the fixture's scene and pairs it with a fresh
 * target. A test then starts a run, lets time pass with game.Frames(count, seconds) and reads
 * target.Height. A full run adds 1 to the height at which it began, so the expected heights follow
 * from the share of the duration that has passed.
 */
using Engine.Objects;
using Engine.Tests;
using Talvik.Common.Tween;

namespace Game.Tests.Common;

public class TweenerTests
{
    [Fact]
    public void Stopping_leaves_everything_where_it_is_and_restoring_puts_it_back()
    {
        using var game = new GameFixture();
        var (player, target) = Player(game, Players.Seconds(1));
        target.Height = 5;
        player.Play();
        game.Frames(5, 0.1f);
        // Five frames of 0.1 are half of the one-second run, so 0.5 has been added to the starting
        // height of 5.
        Assert.Equal(5.5f, target.Height, 0.001f);

        player.RestoreState(); // goes on nevertheless
        Assert.Equal((5, true), (target.Height, player.Playing));
        // Restoring wrote 5 but left the clock alone: at 0.6 seconds the next frame writes 5.6,
        // not 5.1.
        game.Frames(1, 0.1f);
        Assert.Equal(5.6f, target.Height, 0.001f);

        player.Stop();
        player.Stop();
        game.Frames(5, 0.1f);
        Assert.Equal(5.6f, target.Height, 0.001f);
        Assert.False(player.Playing);
        player.RestoreState(); // its run was restored already
        Assert.Equal(5.6f, target.Height, 0.001f);
    }

    [Fact]
    public void A_new_run_ends_the_old_one_and_goes_on_from_there()
    {
        using var game = new GameFixture();
        var (player, target) = Player(game, Players.Seconds(1));
        var first = player.PlayTask();
        game.Frames(5, 0.1f);
        var second = player.PlayTask();
        // The second run starts at 0.5, where the first was cut off, and ends at 1.5. Restoring
        // then goes back to 0.5, the start of the latest run, not to 0.
        game.Frames(11, 0.1f);
        Assert.True(first.IsCanceled && second.IsCompletedSuccessfully);
        Assert.False(player.Playing);
        Assert.Equal(1.5f, target.Height, 0.001f);
        player.RestoreState();
        Assert.Equal(0.5f, target.Height, 0.001f);
    }

    [Fact]
    public void Only_the_owner_of_a_token_ends_its_run()
    {
        using var game = new GameFixture();
        var (player, target) = Player(game, Players.Seconds(0.5f));
        var run = player.PlayTask(CancellationToken.None);
        // With a token from outside, Stop ends Playing and reports a problem but cannot cancel the
        // run, which still reaches 1.
        player.Stop();
        Assert.Equal(["Attempting to cancel tween task, but it's not running with its own CancellationTokenSource"], game.Problems);
        game.Problems.Clear();
        Assert.False(player.Playing);
        game.Frames(6, 0.1f);
        Assert.Equal((true, 1), (run.IsCompletedSuccessfully, target.Height));

        var source = new CancellationTokenSource();
        player.PlayTask(source);
        source.Cancel();
        game.Frames(1);
        Assert.True(player.Playing); // until it is stopped
        player.Stop();
        Assert.False(player.Playing);
    }

    [Fact]
    public void A_destroyed_player_puts_everything_back_and_writes_nothing_more()
    {
        using var game = new GameFixture();
        var (player, target) = Player(game, Players.Seconds(1));
        player.Play();
        game.Frames(3, 0.1f);
        player.Object.Destroy();
        game.Frames(3, 0.1f);
        Assert.Equal(0, target.Height);
    }

    [Fact]
    public void A_tween_outlives_its_target_silently()
    {
        using var game = new GameFixture();
        var (player, target) = Player(game, Players.Seconds(0.5f));
        var run = player.PlayTask();
        game.Frames(2, 0.1f);
        // The target goes after 0.2 of 0.5 seconds, so its height stays at 0.4. Neither the
        // remaining frames nor RestoreState writes to it, yet the task completes.
        target.IsGone = true;
        game.Frames(5, 0.1f);
        player.RestoreState();
        Assert.Equal((true, 0.4f), (run.IsCompletedSuccessfully, target.Height));
        // Without a target the task is complete at once, even with a delay of 5 seconds.
        Assert.True(player.Moving(Players.Seconds(1, delay: 5), null).PlayTask().IsCompletedSuccessfully);
    }

    private static (Tweener Player, Rise Target) Player(GameFixture game, TweenParameters parameters)
    {
        var target = new Rise();
        return (new SceneObject("player", game.Scene).Add<Tweener>().Moving(parameters, target), target);
    }
}
