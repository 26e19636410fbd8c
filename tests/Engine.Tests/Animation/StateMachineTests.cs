/*
 * Checks how a StateMachine moves through a small graph of three states: by conditions, by Play,
 * by the end of a clip and by Reset. xUnit creates the class anew for each test, so each starts
 * with a fresh machine in Stand, while the graph is shared. The expected times follow from the
 * clip lengths below.
 */
using Engine.Animation;

namespace Engine.Tests.Animation;

public class StateMachineTests
{
    /// <summary>
    /// Indices in the order in which the graph lists its states; the clips of _machine follow the
    /// same order.
    /// </summary>
    private const int Stand = 0, Strike = 1, Fall = 2;

    /// <summary>
    /// Strike needs both the trigger and a Speed below 2. The way to Fall names no state to start
    /// from, which means from everywhere.
    /// </summary>
    private static readonly StateGraph Graph = new(
        [new("Hit", ParameterKind.Trigger), new("Dead", ParameterKind.Bool), new("Speed", ParameterKind.Float)],
        [new("Stand", "idle"), new("Strike", "attack") { Next = "Stand", Tag = "busy" }, new("Fall", "fall")
            { Continues = ("Strike", 0.5f) }],
        [new(["Stand"], "Strike", [new("Hit", ConditionKind.Is, 1), new("Speed", ConditionKind.Below, 2)]),
            new([], "Fall", [new("Dead", ConditionKind.Is, 1)])]);

    private readonly StateMachine _machine = new(Graph, [new(2, Loops: true), new(1, Loops: false), new(1, Loops: false)]);

    [Fact]
    public void A_trigger_waits_for_its_way_and_opens_it_once()
    {
        _machine.SetFloat("Speed", 3);
        _machine.SetTrigger("Hit");
        _machine.Advance(5);
        // Speed 3 bars the way, so Stand plays on: 5 seconds of a clip of 2 are 2.5 rounds.
        Assert.Equal((Stand, 2.5f, true), (_machine.CurrentIndex, _machine.NormalisedTime, _machine.IsLooping));

        _machine.SetFloat("Speed", 1);
        _machine.Advance(0.6f);
        // The waiting trigger opens the way before time is added, so all 0.6 seconds go to Strike.
        Assert.Equal((Strike, 0.6f, "busy"), (_machine.CurrentIndex, _machine.NormalisedTime, _machine.Current.Tag));

        _machine.Advance(0.6f); // the end is shown once
        _machine.Advance(0.6f);
        // The step before reached 1.2 of 1 second and stayed at the end of Strike. This one goes
        // on to Stand, where 0.6 of 2 seconds are 0.3.
        Assert.Equal((Stand, 0.3f), (_machine.CurrentIndex, _machine.NormalisedTime));
        _machine.Advance(1);
        // Speed is still below 2, so only the used trigger keeps the machine in Stand.
        Assert.Equal(Stand, _machine.CurrentIndex);
    }

    [Fact]
    public void Play_switches_at_once_and_forgets_triggers_even_while_frozen()
    {
        var left = new List<string>();
        _machine.Exited += state => left.Add(state.Name);
        // The pace of the machine, not the parameter "Speed" of the graph.
        _machine.Speed = 0;
        _machine.SetTrigger("Hit");
        _machine.Play("Strike", 0.25f);
        Assert.Equal((Strike, 0.25f, 1f), (_machine.CurrentIndex, _machine.NormalisedTime, _machine.Length));

        _machine.Play("Stand");
        _machine.Advance(1);
        Assert.Equal((Stand, 0f), (_machine.CurrentIndex, _machine.NormalisedTime));
        Assert.Equal(["Stand", "Strike"], left);
    }

    [Fact]
    public void A_state_goes_on_where_the_one_before_has_brought_it()
    {
        _machine.Play("Fall");
        Assert.Equal(0, _machine.Time);
        _machine.Play("Strike");
        _machine.Play("Fall");
        // Strike had only just begun, so the 0.5 comes from Continues and not from the time spent
        // in Strike.
        Assert.Equal(0.5, _machine.Time);
    }

    [Fact]
    public void A_way_from_everywhere_is_taken_once_and_a_reset_leads_back()
    {
        _machine.SetBool("Dead", true);
        _machine.Advance(0.5f);
        _machine.Advance(0.5f);
        // Were the way taken again in the second step, Fall would start over and stand at 0.5.
        Assert.Equal((Fall, 1f), (_machine.CurrentIndex, _machine.NormalisedTime));
        _machine.Reset();
        _machine.Advance(0.5f);
        // Dead has to be cleared by the reset too, or this step would lead to Fall again.
        Assert.Equal(Stand, _machine.CurrentIndex);
    }
}
