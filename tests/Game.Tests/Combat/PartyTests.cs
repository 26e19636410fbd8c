using R3;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Roster;
using Talvik.Squad;
using Talvik.Stats;

namespace Game.Tests.Combat;

public class PartyTests
{
    [Fact]
    public void The_others_form_up_as_a_smaller_party_when_a_hero_is_hidden()
    {
        using var fight = new Skirmish();
        var party = fight.Party(mana: 0, [[], [], []]);
        var node = new PartyTransform(Vector3.Zero, Quaternion.Identity);
        party.Members[0].ToggleActive(false);
        Assert.All(party.Members[1..], hero =>
            Assert.Equal(party.Formation.GetPartyMemberPosition(party.Members[1..], node, hero).Position,
                party.Formation.GetPartyMemberPosition(party.Members, node, hero).Position));
    }

    [Fact]
    public void Tanks_stand_in_front_and_healers_and_throwers_behind()
    {
        using var game = new Skirmish();
        var party = game.Party(100, [], [], [], [], []);
        string[] squad = ["pim", "odell", "bruna", "kez", "tavi"];
        party.SetPartyCharacters([.. squad.Select(hero => game.Get<CharacterConfigDB>().GetConfig(hero)!)]);
        Assert.Equal(["Bruna", "Tavi"],
            party.Members.Where(hero => party.GetPartyMemberPosition(hero).Position.Z > -1).Select(static hero => hero.Config.Name));
    }

    [Fact]
    public void Whoever_is_in_the_old_squad_and_in_the_new_one_stays()
    {
        using var game = new Skirmish();
        var party = game.Party(100, [], [], []);
        var (first, second, third) = (party.Members[0], party.Members[1], party.Members[2]);
        party.SetPartyCharacters([third.Config, first.Config, first.Config]);
        game.Frame();

        Assert.Equal([third, first], party.Members[..2]);
        Assert.NotSame(first, party.Members[2]);
        Assert.Equal(first.Config, party.Members[2].Config);
        Assert.True(second.IsDestroyed);
        Assert.Equal(party.Members.Order(ById()), game.Get<CharacterService>().SpawnedCharacters.Order(ById()));
    }

    [Fact]
    public void The_living_close_up_and_whoever_rises_again_returns_to_their_place()
    {
        using var game = new Skirmish();
        var party = game.Party(100, [], [], []);
        game.Get<SquadService>().SetFormation(PartyNavFormation.BattleFormation);
        game.Get<IPartyService>().SetPartyTransform(new PartyTransform(new Vector3(0, 0, 10), Quaternion.Identity), instant: true);
        var (middle, last) = (party.Members[1], party.Members[2]);
        AssertNear(new Vector3(0, 0, 7.9f), party.GetPartyMemberPosition(last).Position);

        middle.Stats.ModifyHealth(new HealthChangedSource(null, -9999) { IgnoreDefence = true });
        AssertNear(new Vector3(1.05f, 0, 10), party.GetPartyMemberPosition(last).Position);

        middle.Transform.Position = new Vector3(5, 0, 5);
        middle.Stats.ModifyHealth(new HealthChangedSource(null, 500) { Resurrect = true });
        AssertNear(new Vector3(1.05f, 0, 10), middle.Transform.Position);
    }

    [Fact]
    public void A_party_walks_as_fast_as_its_fastest_member_and_waits_while_anybody_holds_it()
    {
        using var game = new Skirmish();
        var party = game.Party(100, [], []);
        party.Members[1].Stats.AddStatModifier(Stat.MoveSpeed, 10, isMultiplier: false, modifyBase: true); // 15 in all
        var parties = game.Get<IPartyService>();

        parties.SetPartyTransform(new PartyTransform(new Vector3(0, 0, 30), Quaternion.CreateFromAxisAngle(Vector3.UnitY, 1)),
            instant: false);
        game.For(1);
        Assert.InRange(parties.PartyTransform.Position.Z, 14.5f, 15.5f);

        parties.TogglePositionLock("lesson", on: true);
        parties.TogglePositionLock("talk", on: true);
        parties.TogglePositionLock("talk", on: false);
        game.For(1);
        Assert.InRange(parties.PartyTransform.Position.Z, 14.5f, 15.5f);

        parties.TogglePositionLock("lesson", on: false);
        game.For(1.1f);
        Assert.Equal(new PartyTransform(new Vector3(0, 0, 30), Quaternion.CreateFromAxisAngle(Vector3.UnitY, 1)), parties.PartyTransform);
        AssertNear(parties.PartyTransform.Position, party.Formation.Transform.Position); // where summons and potions begin
    }

    [Fact]
    public void A_party_that_is_held_fast_sets_out_as_soon_as_it_can()
    {
        using var game = new Skirmish();
        var hero = game.Party(100, [[]]).Members[0].Stats;
        hero.ModifyStats(Stat.MoveSpeed, 0, isMultiplier: true, modifyBase: false, duration: 1);
        var goal = new PartyTransform(new Vector3(0, 0, 5), Quaternion.Identity);
        game.Get<IPartyService>().SetPartyTransform(goal, instant: false);
        game.For(0.9f);
        Assert.Equal(Vector3.Zero, game.Get<IPartyService>().PartyTransform.Position);
        game.For(1.3f);
        Assert.Equal(goal, game.Get<IPartyService>().PartyTransform);
    }

    [Fact]
    public void A_party_is_not_led_to_where_the_last_one_went()
    {
        using var game = new Skirmish();
        var parties = game.Get<IPartyService>();
        var last = game.Party(100, [[]]);
        parties.SetPartyTransform(new PartyTransform(new Vector3(0, 0, 30), Quaternion.Identity), instant: false);
        game.For(0.5f);
        last.Object.Destroy();
        game.Frame();

        game.Party(100, [[]]);
        game.For(0.5f);
        Assert.Equal(new PartyTransform(Vector3.Zero, Quaternion.Identity), parties.PartyTransform);
    }

    [Fact]
    public void A_party_is_dead_when_its_last_hero_has_fallen()
    {
        using var game = new Skirmish();
        var told = new List<bool>();
        using var watch = game.Get<IPartyService>().ObservePlayerCharactersDead.Subscribe(told.Add);
        var party = game.Party(100, [], []);
        int power = game.Get<IPartyService>().PlayerPowerLevel;
        foreach (var member in party.Members) member.Stats.ModifyHealth(new HealthChangedSource(null, -9999) { IgnoreDefence = true });
        party.SetPartyCharacters([]);
        Assert.Equal([false, true, false], told);
        Assert.Equal(0, power);
    }

    private static Comparer<Character> ById() => Comparer<Character>.Create((a, b) => a.Object.Id.CompareTo(b.Object.Id));

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 1e-3f, $"{actual} instead of {expected}");
}
