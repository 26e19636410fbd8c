/*
 * Checks how the attitude of one fighter towards another follows from their groups and then shifts
 * through blows and persuasion. The constructor says what heroes and foes think, while strangers
 * hold no opinions. Join puts a bystander into a group and Strike harms one fighter in the name of
 * another, after which the tests read the attitude one way or both ways.
 */
using Engine.Objects;
using R3;
using Talvik.Allegiance;
using Talvik.Fight;
using Talvik.Stats;
using static Talvik.Allegiance.Attitudes;

namespace Game.Tests.Combat;

public sealed class AllegianceTests : IDisposable
{
    private readonly Skirmish _fight = new();
    private readonly AllegianceGroup _heroes = new(), _foes = new(), _strangers = new();

    public AllegianceTests()
    {
        // Heroes may hurt each other, foes may not, since their entry lacks Damageable. Foes list
        // nothing about heroes, and a missing entry reads as Neutral.
        _heroes.Relationships = [new() { Other = _heroes, Attitude = Friendly, Damageable = true }, new()
            { Other = _foes, Attitude = Aggressive, Improvable = true }];
        _foes.Relationships = [new() { Other = _foes, Attitude = Friendly }];
    }

    [Fact]
    public void A_blow_turns_its_victim_against_the_one_who_struck()
    {
        AssignedAllegiance pim = Join(_heroes), bruna = Join(_heroes), odell = Join(_heroes), stranger = Join(_strangers),
            foe = Join(_foes), otherFoe = Join(_foes);
        // This behaviour is what makes a blow change an opinion, so it goes on the three who will
        // be struck.
        foreach (var victim in (AssignedAllegiance[])[pim, stranger, foe]) victim.Object.Add<DamageRelationshipWhenHurt>();
        _fight.Frame();

        Strike(bruna, pim);
        // Each blow costs one step, Friendly to Neutral and then to Aggressive, and counts against
        // bruna alone: odell, of the same group, stays Friendly.
        Assert.Equal((Neutral, Friendly), (pim.GetAttitudeTowards(bruna.Object), pim.GetAttitudeTowards(odell.Object)));
        Strike(bruna, pim);
        Assert.Equal(Aggressive, pim.GetAttitudeTowards(bruna.Object));
        pim.ResetRelationshipWith(bruna.Object);
        Assert.Equal(Friendly, pim.GetAttitudeTowards(bruna.Object));

        // A stranger starts at Neutral, so a single blow is enough to reach Aggressive.
        Strike(bruna, stranger);
        Assert.Equal((Aggressive, Neutral), (stranger.GetAttitudeTowards(bruna.Object), stranger.GetAttitudeTowards(odell.Object)));
        Strike(otherFoe, foe);
        Assert.False(foe.CanEngageInCombatWith(otherFoe.Object)); // nothing comes between them
    }

    [Fact]
    public void Only_who_is_open_to_it_can_be_won_over()
    {
        AssignedAllegiance hero = Join(_heroes), foe = Join(_foes), stranger = Join(_strangers);
        int told = 0;
        using var updates = hero.RelationshipUpdates.Subscribe(_ => told++);
        // The heroes' view of foes is Improvable, so two calls lead from Aggressive over Neutral
        // to Friendly, with one update each. The stranger has no entry to improve and stays
        // Neutral.
        hero.ImproveRelationshipWith(foe.Object);
        hero.ImproveRelationshipWith(foe.Object);
        stranger.ImproveRelationshipWith(hero.Object);
        Assert.Equal((Friendly, Neutral, 2), (hero.GetAttitudeTowards(foe.Object), stranger.GetAttitudeTowards(hero.Object), told));
    }

    [Fact]
    public void Between_two_the_worse_opinion_wins()
    {
        AssignedAllegiance hero = Join(_heroes), foe = Join(_foes), otherFoe = Join(_foes);
        // The foe itself is Neutral towards the hero. Aggressive comes from the hero's side.
        Assert.Equal((Aggressive, Friendly), (foe.GetMutualAttitudeTowards(hero), foe.GetMutualAttitudeTowards(otherFoe)));
        Assert.Equal(Neutral, hero.GetMutualAttitudeTowards(new SceneObject("chair")));

        // Asked about somebody in person, their own view counts and the side's view of the one who asks.
        hero.ImproveRelationshipWith(foe.Object);
        // First pair: the foe's own Neutral meets the heroes' Aggressive. Second pair: the hero's
        // own Friendly, just won, meets the foes' Neutral. The worse one is the result each time.
        Assert.Equal((Aggressive, Neutral), (hero.GetMutualAttitudeTowards(foe.Object), foe.GetMutualAttitudeTowards(hero.Object)));
    }

    [Fact]
    public void Those_who_take_sides_are_known_while_they_are_there()
    {
        var service = _fight.Get<IAllegianceService>();
        var hero = Join(_heroes);
        var foe = Join(_foes);
        Assert.Equal([hero, foe], service.EntitiesWithAllegiance);
        // An inactive object leaves the list at once, with no frame in between.
        hero.Object.Active = false;
        Assert.Equal([foe], service.EntitiesWithAllegiance);
    }

    public void Dispose() => _fight.Dispose();

    private static void Strike(AssignedAllegiance attacker, AssignedAllegiance victim) =>
        victim.Object.Get<BaseStats>()!.ModifyHealth(new HealthChangedSource(attacker.Object.Get<BaseStats>(), -1));

    private AssignedAllegiance Join(AllegianceGroup group)
    {
        var allegiance = _fight.Bystander().GetAllegiance()!;
        allegiance.AllegianceGroup = group;
        return allegiance;
    }
}
