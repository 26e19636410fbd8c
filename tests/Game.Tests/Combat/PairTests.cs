using Fights;
using R3;
using Talvik.Abilities;
using Talvik.Entities;

namespace Game.Tests.Combat;

/// <summary>In the second half of a fight two foes ask for different things in a row. Whoever has kept a card for each answers both.</summary>
public sealed class PairTests : ArenaTests
{
    [Fact]
    public void Both_are_announced_together_and_whoever_answers_one_after_the_other_finds_both_wide_open()
    {
        float told = 0; // players read it as soon as the second one is stopped
        using var watch = GreatBlows.ObserveStopped(Combat).Subscribe(blow => told = GreatBlows.WeaknessOf(blow.AbilitySource.Stats!));
        MeetPair();
        Arena.Until(() => Foretold().Length == 2, seconds: 20);
        var announced = Foretold();
        Assert.Equal([BlowAnswer.Stop, BlowAnswer.Strike], announced.Select(GreatBlows.CallOf).Order());
        List<Ability> asked = [];
        for (int seconds = 6; asked.Count < 2; seconds = 1) // the second one follows at once
        {
            Arena.Until(() => GreatBlows.IsAnyWoundUp(Combat), seconds);
            var blow = Assert.Single(GreatBlows.FindWoundUp(Combat));
            Arena.For(0.5f);
            Press(GreatBlows.CallOf(blow) == BlowAnswer.Stop ? 0 : 1);
            AwaitEnd(blow);
            Assert.True(blow.WasCalledOff);
            asked.Add(blow);
        }
        Assert.Equal(announced.ToHashSet(), asked.ToHashSet());
        Assert.True(GreatBlows.EndsPair(asked[1]));
        Assert.All(asked, static blow => Assert.Equal(2, GreatBlows.WeaknessOf(blow.AbilitySource.Stats!)));
        Assert.Equal(2, told);
    }

    /// <summary>A single one leaves whoever is healthy standing.</summary>
    [Fact]
    public void Whoever_is_hit_by_both_hardly_stands()
    {
        var hero = MeetPair().Heroes[0].Stats;
        Arena.Until(() => Foretold().Length == 2, seconds: 25);
        hero.IgnoreDamage = false;
        for (int i = 0; i < 2; i++)
        {
            Assert.InRange(hero.HealthShare, 0.3f, 1);
            Arena.Until(() => GreatBlows.IsAnyWoundUp(Combat), seconds: 6);
            var blow = GreatBlows.FindNext(Combat)!;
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

    /// <summary>With two signs at once players read neither, and nobody can strike and keep still.</summary>
    [Fact]
    public void Players_are_asked_for_one_thing_at_a_time()
    {
        var fight = Meet(["bruna", "pim", "odell"], "cactus-kid", "candlewick", "cactus-kid");
        Combat.MeasureFoes(power: 200, pairs: 9);
        foreach (var foe in fight.Foes) foe.SetHealth(0.4f * foe.GetMaxHealth());
        HashSet<BlowAnswer> all = [];
        Throughout(seconds: 60, () =>
        {
            BlowAnswer[] asked = [.. GreatBlows.FindWoundUp(Combat).Select(GreatBlows.CallOf).Distinct()];
            Assert.InRange(asked.Length, 0, 1);
            all.UnionWith(asked);
        });
        Assert.InRange(all.Count, 2, 3);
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
