/*
 * Checks abilities that move their caster or hold it in place: dashes, teleports, charges, walks
 * between marks and locks. Hero and PartyOnFloor build a party on a walkable floor, the test casts
 * at a foe and, after some simulated seconds, reads position, health or CanMove. Most tests also
 * check IsFiring, since a move that cannot be completed must still let go of the ability.
 */
using Engine.Navigation;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Parties;
using Talvik.Stats;

namespace Game.Tests.Abilities;

/// <summary>The hero begins in the middle of a room of 8 by 8 metres and looks along z. Walkers keep 0.4 away from its walls.</summary>
public sealed class MovementTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each case, so no two cases share a fight.
    /// </summary>
    private readonly Skirmish _fight = new();

    public void Dispose() => _fight.Dispose();

    /// <summary>
    /// The floor ends at 4, so a walker stops at 3.6 and a dash of -50 gets no further than -3.6,
    /// with or without a duration. Over 0.3 seconds the foe at 3 stops the hero at about 2.2, but
    /// with a duration of 0 it passes and arrives at 3.5.
    /// </summary>
    [Theory]
    [InlineData(2, 0.3f, 2)]
    [InlineData(-50, 0.3f, -3.6f)]
    [InlineData(-50, 0, -3.6f)]
    [InlineData(3.5f, 0.3f, 2.2f)] // the foe is in the way
    [InlineData(3.5f, 0, 3.5f)]
    public void A_dash_ends_at_a_body_or_at_the_edge_of_the_floor(float amount, float seconds, float to)
    {
        var hero = Hero(new AbilityMovementModule().With("movementAmount", new Vector3(0, 0, amount)).With("movementDuration", seconds));
        hero.Casts(_fight.Foe(new(0, 0, 3)));
        _fight.For(0.6f);
        Assert.Equal(to, hero.Transform.Position.Z, 0.25f);
        Assert.False(hero.Ability().IsFiring);
    }

    /// <summary>
    /// The landing place is 1 metre from the foe on the near side: 2 - 1 = 1. For the foe at 9 it
    /// would be 8, beyond the floor's edge at 4, so the hero stays at 0.
    /// </summary>
    [Theory]
    [InlineData(2, 1)]
    [InlineData(9, 0)] // no floor there
    public void A_teleport_lands_behind_its_target(float foeAt, float to)
    {
        var hero = Hero(new AbilityTeleportTowardsModule());
        hero.Casts(_fight.Foe(new(0, 0, foeAt)));
        _fight.For(0.2f);
        Assert.Equal(to, hero.Transform.Position.Z, 0.05f);
    }

    /// <summary>
    /// To strike, the hero must come within 1 metre. The foe at 3.4 allows that from 2.4 on; the
    /// one at 9 does not, as the floor lets the hero no further than 3.6. That charge is given up
    /// after 2 seconds, before the last check at 2.2.
    /// </summary>
    [Theory]
    [InlineData(3.4f, 900)]
    [InlineData(9, 1000)]
    public void A_charge_strikes_on_arrival_or_gives_up(float foeAt, float health)
    {
        var hero = Hero(new AbilityMoveTowardsModule().With("thresholdFromTarget", 1f).With("abortTimerSeconds", 2f));
        var foe = _fight.Foe(new(0, 0, foeAt));
        hero.Casts(foe);
        _fight.For(0.2f);
        // Nobody is hurt yet at 0.2 seconds, which shows that the blow waits for the arrival and
        // does not come with the cast.
        Assert.Equal(1000, foe.Health);
        _fight.For(2);
        Assert.Equal(health, foe.Health);
        Assert.False(hero.Ability().IsFiring);
    }

    [Fact]
    public void A_charge_can_lead_there_and_back()
    {
        var hero = Hero(new AbilityMoveTowardsModule().With("thresholdFromTarget", 1f).With("returns", true));
        var foe = _fight.Foe(new(0, 0, 3.4f));
        hero.Casts(foe);
        _fight.For(2);
        Assert.Equal(900, foe.Health);
        Assert.Equal(0, hero.Transform.Position.Z, 0.35f);
        Assert.False(hero.Ability().IsFiring);
    }

    /// <summary>
    /// Each cast moves on by one mark. The third mark at x = 9 has no floor, so the hero is
    /// expected to remain at the second and the ability to end all the same.
    /// </summary>
    [Fact]
    public void Whoever_uses_the_stage_goes_from_mark_to_mark()
    {
        var hero = Hero(new AbilityNextMarkModule().With("marks", new Vector3[] { new(2, 0, 0), new(0, 0, 2), new(9, 0, 0) }));
        foreach (var mark in new Vector3[] { new(2, 0, 0), new(0, 0, 2), new(0, 0, 2) }) // the last one lies beyond the floor
        {
            hero.Casts(_fight.Foe(new(0, 0, -3)));
            _fight.For(2);
            Assert.Equal(0, Vector3.Distance(mark, hero.Transform.Position), 0.35f);
            Assert.False(hero.Ability().IsFiring);
        }
    }

    [Fact]
    public void A_lock_lasts_its_time_unless_the_cast_is_cancelled()
    {
        var hero = Hero(new AbilityLockMovementModule().With("lockDuration", 1f));
        var (movement, foe) = (hero.Object.Get<CharacterMovement>()!, _fight.Foe(new(0, 0, 3)));
        hero.Casts(foe);
        _fight.For(0.8f);
        Assert.False(movement.CanMove());
        _fight.For(1.5f);
        Assert.True(movement.CanMove());

        hero.Casts(foe);
        _fight.For(0.2f);
        hero.Ability().Cancel();
        // No frame runs after Cancel, so the lock has to be lifted within that call. At 0.2
        // seconds it would otherwise have most of its time left.
        Assert.True(movement.CanMove());
    }

    /// <summary>
    /// The two members have no abilities of their own; the lock comes from the party's summon and
    /// must hold both at 0.8 seconds and free both at 1.2.
    /// </summary>
    [Fact]
    public void A_lock_that_the_party_casts_holds_every_member()
    {
        var party = PartyOnFloor([], []);
        var abilities = party.Object.Get<PartyAbilitySet>()!;
        var summon = abilities.SetSummon(Make.Ability(onCast: new AbilityGroupLockMovementModule().With("lockDuration", 1f)))!;

        abilities.TryAbility(summon, null);

        _fight.For(0.8f);
        Assert.Equal([false, false], party.Members.Select(static member => member.Movement.CanMove()));
        _fight.For(0.4f);
        Assert.Equal([true, true], party.Members.Select(static member => member.Movement.CanMove()));
        Assert.False(summon.IsFiring);
    }

    /// <summary>
    /// The damage is attached to the hit and not to the cast, so a foe loses health only when the
    /// move reports that it has struck.
    /// </summary>
    private BaseStats Hero(AbilityModule move) =>
        PartyOnFloor([Make.Ability(onCast: move).OnHit(new AbilityDamageModule())]).Members[0].Stats;

    /// <summary>
    /// Takes one list of abilities for each hero. Two empty lists give two heroes, but a single []
    /// would be read as the whole array and give none. The party comes first because the floor is
    /// added to its scene, and the floor is registered before anyone moves on it.
    /// </summary>
    private Party PartyOnFloor(params Ability[][] heroes)
    {
        var party = _fight.Party(100, heroes);
        var floor = new NavigationSurface { Floor = [[new(-4, -4), new(4, -4), new(4, 4), new(-4, 4)]] };
        new SceneObject("room", party.Object.Scene).Add(floor);
        _fight.Get<NavMeshService>().RegisterNavMeshSurface(floor);
        _fight.Frame();
        return party;
    }
}
