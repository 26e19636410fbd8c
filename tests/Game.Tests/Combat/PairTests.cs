using Fights;
using Talvik.Abilities;
using Talvik.Entities;

namespace Game.Tests.Combat;

/// <summary>In the second half of a fight two foes ask for different things at once. Whoever has kept a card for each answers both.</summary>
public sealed class PairTests : ArenaTests
{
    [Fact]
    public void Both_are_announced_and_asked_together_and_whoever_answers_both_finds_both_wide_open()
    {
        MeetPair();
        Arena.Until(() => Foretold().Length == 2, seconds: 20);
        var announced = Foretold();
        Assert.Equal([BlowAnswer.Stop, BlowAnswer.Strike], announced.Select(GreatBlows.CallOf).Order());
        Arena.Until(() => GreatBlows.FindWoundUp(Combat).Count() == 2, seconds: 6);
        Ability[] asked = [.. GreatBlows.FindWoundUp(Combat).OrderBy(static blow => blow.RemainingCharge)];
        Assert.Equal(announced.ToHashSet(), asked.ToHashSet());
        Assert.InRange(asked[1].RemainingCharge - asked[0].RemainingCharge, 2, 3);
        foreach (var blow in asked)
        {
            Press(GreatBlows.CallOf(blow) == BlowAnswer.Stop ? 0 : 1);
            AwaitEnd(blow);
            Assert.True(blow.WasCalledOff);
        }
        Assert.True(GreatBlows.EndsPair(asked[1]));
        Assert.All(asked, static blow => Assert.Equal(2, GreatBlows.WeaknessOf(blow.AbilitySource.Stats!)));
    }

    /// <summary>A single one leaves whoever is healthy standing.</summary>
    [Fact]
    public void Whoever_is_hit_by_both_hardly_stands()
    {
        var hero = MeetPair().Heroes[0].Stats;
        Arena.Until(() => GreatBlows.FindWoundUp(Combat).Count() == 2, seconds: 25);
        hero.IgnoreDamage = false;
        foreach (var blow in GreatBlows.FindWoundUp(Combat).OrderBy(static blow => blow.RemainingCharge).ToArray())
        {
            Assert.InRange(hero.HealthShare, 0.3f, 1);
            Arena.Until(() =>
            {
                // The second one goes after somebody who stands clear of the first.
                if (blow.AimedAt is { } aim && aim != hero) hero.Object.Get<CharacterMovement>()!.WarpTo(aim.Transform.Position + Vector3.UnitX);
                return blow.Phase != AbilityPhase.Casting;
            }, seconds: 10);
            Arena.For(0.5f);
        }
        Assert.InRange(hero.HealthShare, 0, 0.2f);
    }

    /// <summary>Nobody can strike and keep still.</summary>
    [Fact]
    public void No_foe_asks_to_be_left_alone_while_another_one_asks_for_a_card()
    {
        var fight = Meet(["bruna", "pim", "odell"], "cactus-kid", "candlewick", "cactus-kid");
        Combat.MeasureFoes(power: 200, pairs: 9);
        foreach (var foe in fight.Foes) foe.SetHealth(0.4f * foe.GetMaxHealth());
        int pairs = 0;
        Throughout(seconds: 60, () =>
        {
            BlowAnswer[] asked = [.. GreatBlows.FindWoundUp(Combat).Select(GreatBlows.CallOf).Distinct()];
            if (asked.Length < 2) return;
            Assert.DoesNotContain(BlowAnswer.Wait, asked);
            pairs++;
        });
        Assert.True(pairs > 0);
    }

    private Fight MeetPair()
    {
        var fight = Meet(["bruna", "pim", "odell"], "creaky-chair", "candlewick");
        Combat.MeasureFoes(power: 200, pairs: 1);
        Throughout(seconds: 12, () => Assert.InRange(GreatBlows.FindWoundUp(Combat).Count(), 0, 1));
        foreach (var foe in fight.Foes) foe.SetHealth(0.4f * foe.GetMaxHealth());
        return fight;
    }

    private Ability[] Foretold() => [.. Combat.ActiveEnemies.Select(GreatBlows.FindForetold).OfType<Ability>()];
}
