using Engine.Rendering;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Presentation.Entities;
using Talvik.Stats;

namespace Game.Tests.Combat;

/// <summary>What the floor shows is what happens.</summary>
public sealed class RingTests : ArenaTests
{
    /// <summary>
    /// Seconds from the moment in which a ring is full until everybody is hit: by what falls on it, by a blow at some or all, and by a foe who
    /// runs.
    /// </summary>
    private const float Falls = 0.05f, Flies = 0.35f, Runs = 2.7f;

    /// <summary>Rings around a hero, rings that go along with somebody, several in a row, charges, and blows at some or all.</summary>
    [Theory]
    [InlineData("bone-drummer")]
    [InlineData("skullball")]
    [InlineData("staring-portrait")]
    [InlineData("ski-goblin")]
    [InlineData("snow-plough")]
    [InlineData("hall-monitor/level-3")]
    [InlineData("madame-avalanche")]
    [InlineData("count-attendance")]
    [InlineData("sandmaster")]
    [InlineData("mop-ghost")]
    public void Whoever_is_marked_when_a_ring_is_full_is_hit_and_nobody_else(string name)
    {
        var fight = Meet(["bruna", "rook", "odell", "pim", "kez"], name);
        var foe = fight.Foes[0];
        foe.IgnoreDamage = true;
        foreach (var hero in fight.Heroes) hero.Stats.SetHealth(hero.Stats.GetMaxHealth() * 0.7f); // some only aim at who is hurt
        Dictionary<BlowRing, string> marked = [];
        List<(Ability Blow, string Marked, double At)> landed = [];
        List<(BaseStats Hero, double At)> hits = [];
        double now = 0;
        using var watch = Combat.OnHealthChanged
            .Where(change => change.Source is { IsUnannounced: false, Delta: < 0 } blow && (blow.Entity ?? blow.AbilitySet?.Stats) == foe)
            .Subscribe(change => hits.Add((change.Target, now)));
        Throughout(60, () =>
        {
            now += Fights.FightGame.FrameTime;
            foreach (var ring in Arena.Loop.Scenes.FindAll<BlowRing>().Where(ring => ring.Ability?.AbilitySource.Stats == foe))
            {
                if (!ring.IsOver) marked[ring] = Names(hero => IsMarked(ring, hero));
                else if (marked.Remove(ring, out string? last) && ring.Ability is { WasCalledOff: false } blow) landed.Add((blow, last, now));
            }
        });
        Assert.True(landed.Count > 3);
        landed.RemoveAll(ring => ring.At > now - 3); // of those not all of the harm was seen
        Assert.All(landed, ring => Assert.Equal(ring.Marked,
            Names(hero => hits.Exists(hit => hit.Hero == hero && hit.At >= ring.At - Falls && hit.At <= ring.At + LongestOf(ring.Blow)))));

        string Names(Predicate<BaseStats> isMeant) =>
            string.Join(' ', fight.Heroes.Where(hero => isMeant(hero.Stats)).Select(static hero => hero.ID));
    }

    /// <summary>Nobody can press a card so late. Also where the ring follows somebody else.</summary>
    [Theory]
    [InlineData("scarab-roller", 1.2f, true)]
    [InlineData("scarab-roller", 0.4f, false)]
    [InlineData("mop-ghost", 1.2f, true)]
    [InlineData("mop-ghost", 0.4f, false)]
    public void Whoever_gets_into_a_ring_in_the_last_moment_is_neither_marked_nor_hit(string name, float left, bool isHit)
    {
        var fight = Meet(["bruna", "odell"], name);
        var blow = AwaitBlow();
        var (target, guest) = (blow.AimedAt!, fight.Heroes.First(hero => hero.Stats != blow.AimedAt));
        var ring = Assert.Single(blow.Rings);
        List<BaseStats> hits = [];
        using var watch = Combat.OnHealthChanged.Where(change =>
            change.Source is { IsUnannounced: false, Delta: < 0 } source && source.AbilitySet?.Stats == fight.Foes[0])
            .Subscribe(change => hits.Add(change.Target));
        bool isMarked = false;
        Throughout(4, () =>
        {
            if (blow.Phase != AbilityPhase.Casting) return;
            isMarked = IsMarked(ring, guest.Stats);
            guest.Movement.WarpTo(ring.Transform.Position + new Vector3(blow.RemainingCharge > left ? 5 : 0.5f, 0, 0));
        });
        Assert.Equal((isHit, isHit), (isMarked, hits.Contains(guest.Stats)));
        Assert.Contains(target, hits);
    }

    /// <summary>Colours tell players whom each card saves, so nobody wears two.</summary>
    [Fact]
    public void Of_two_great_blows_only_the_first_marks_a_hero_and_once_it_is_dropped_the_other()
    {
        var fight = Meet(["bruna", "odell", "pim"], "bone-drummer", "candlewick");
        var hero = fight.Heroes[0].Stats;
        Arena.For(1);
        Ability[] blows = [.. fight.Foes.Select(static foe => GreatBlows.Of(foe).First())];
        foreach (var blow in blows)
        {
            blow.StartChannelling(hero);
            Arena.For(0.3f);
        }
        Assert.All(blows, blow => Assert.True(Assert.Single(blow.Rings).Marks(hero)));
        Ability[] inTurn = [.. blows.OrderBy(static blow => blow.RemainingCharge)];
        AssertMarkedBy(inTurn[0]);
        inTurn[0].Cancel();
        Arena.For(0.2f);
        AssertMarkedBy(inTurn[1]);

        void AssertMarkedBy(Ability first)
        {
            Assert.Equal((first, GreatBlows.CallOf(first)), Arena.Service<BlowAnswerService>().FindThreat(hero));
            Assert.Equal([first], blows.Where(blow => blow.Rings.Exists(ring => !ring.IsDestroyed && !ring.IsOver && IsMarked(ring, hero))));
        }
    }

    /// <summary>The mark goes with a hero who lunges.</summary>
    private static bool IsMarked(BlowRing ring, BaseStats hero) =>
        ring.Object.Get<GroundSign>()!.Struck.Exists(place => Vector3.Distance(place, BlowMotion.FeetOf(hero)) < 0.2f);

    private static float LongestOf(Ability blow) => blow.OnCastModules.Exists(static module => module is AbilityMoveTowardsModule) ? Runs
        : blow.OnCastModules.Exists(static module => module is AbilityVisualEffectModule { Effect: AbilityVisualEffectTrigger }) ? Falls : Flies;
}
