/*
 * Checks how the combat service keeps its books on a small skirmish: which foes are registered,
 * alive or active, whether a fight is on, who hears of a heal, who is aimed at, and which fog a
 * showtime brings. Tests act on bystanders, foes and target trackers, and compare the service's
 * lists with what its streams have sent. Some changes show at once and others only after frames
 * have run, so the places of the Frame calls are part of what is tested.
 */
using R3;
using Talvik.Abilities;
using Talvik.Controllers;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;

namespace Game.Tests.Combat;

public sealed class CombatServiceTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance of the class for each test, so every test has a
    /// skirmish of its own and Dispose ends it.
    /// </summary>
    private readonly Skirmish _fight = new();

    private CombatService Combat => _fight.Combat;

    [Fact]
    public void A_foe_that_fell_before_the_fight_began_does_not_join_it()
    {
        var (living, fallen) = (_fight.Bystander(more: new EnemyControllerState()), _fight.Bystander(more: new EnemyControllerState()));
        _fight.Frame();
        // Both were alive for a frame, and the fall comes before the event is triggered. Only
        // health therefore tells the two apart when the active foes are gathered.
        fallen.SetHealth(0);
        var rooms = _fight.Get<EncounterService>();
        rooms.SetEncounter(new EncounterConfig { Event = new EncounterEvent() }, startNewEncounter: true);
        rooms.TriggerEvent();
        Assert.Equal([living], Combat.ActiveEnemies);
    }

    [Fact]
    public void Foes_are_known_in_the_order_of_their_coming_and_live_until_they_fall()
    {
        BaseStats first = _fight.Bystander(), second = _fight.Bystander(), third = _fight.Bystander();
        var alive = new List<int>();
        using var watch = Combat.NumAliveEnemies.Subscribe(alive.Add);
        // Second comes twice on purpose: registering a known foe again neither moves it nor counts
        // it.
        foreach (var foe in (BaseStats[])[first, second, third, second]) Combat.RegisterEncounter(foe);
        Combat.UnregisterEncounter(first);
        Combat.RegisterEncounter(first);
        Assert.Equal([second, third, first], Combat.AllEnemies);
        // 0 comes with the subscription, then 1, 2, 3 for the new foes and nothing for the
        // repeated one. Taking first out gives 2, and its return gives 3, now at the end of the
        // order.
        Assert.Equal([0, 1, 2, 3, 2, 3], alive);

        // A fallen foe leaves the living at once but stays among all foes until it is
        // unregistered, so the counts part: 2 alive, 3 known.
        third.ModifyHealth(new HealthChangedSource(null, -1000));
        Assert.Equal([second, first], Combat.AliveEnemies);
        Assert.Equal(2, alive[^1]);
        Assert.Equal(3, Combat.AllEnemies.Length);
    }

    [Fact]
    public void A_foe_is_made_of_what_is_written_about_them()
    {
        var sheet = Skirmish.Sheet();
        (sheet.MaxHealth, sheet.LevelConfig, sheet.Type) = (400, new CharacterLevelConfig(), new ElementalType());
        // A power of 60 passes the 50 that the second entry asks for, so the foe gets level 1, the
        // index of that entry, and 400 + 30 = 430 health.
        sheet.LevelConfig.SetLevels([new(), new() { PowerLevel = 50, StatBonuses = [new() { Stat = Stat.MaxHealth, Bonus = 30 }] }]);
        var tag = new EntityTag();
        var written = new EnemyConfig { Id = "7", Name = "Landlord", StatsConfig = sheet, IsBoss = true, EntityTags = [tag] };

        var foe = Combat.CreateEnemy(written, powerLevel: 60, new Vector3(1, 0, 2), Quaternion.Identity, parent: null, isActive: true);
        Assert.Equal(("7", "Landlord", 1, 430, sheet.Type), (foe.Id, foe.Name, foe.Level, foe.Health, foe.Type));
        // The boss tag isn't among the written tags; it comes from IsBoss.
        Assert.Equal((true, true, new Vector3(1, 0, 2)), (foe.HasEntityTag(tag), foe.HasEntityTag(_fight.BossTag), foe.Transform.Position));
        Assert.Equal([foe], Combat.ActiveEnemies);
    }

    [Fact]
    public void The_fight_is_on_while_somebody_fights_or_is_on_the_way()
    {
        var foe = _fight.Bystander();
        bool inCombat = false;
        using var watch = Combat.InCombat.Subscribe(on => inCombat = on);
        _fight.Frame();
        _fight.Frame();
        Combat.AddActiveEnemy(foe);
        // A new active foe doesn't switch the fight on at once; that takes frames.
        Assert.False(inCombat);
        _fight.Frame();
        _fight.Frame();
        Assert.True(inCombat);

        // The pending foe is announced before the active one goes, so there is no moment with
        // neither, and the fight stays on.
        Combat.RegisterPendingEnemy();
        Combat.RemoveActiveEnemy(foe);
        _fight.Frame();
        _fight.Frame();
        Assert.True(inCombat);
        Combat.UnregisterPendingEnemy();
        // Going off needs no frame here, unlike going on: the last one on the way is gone and
        // nobody is active.
        Assert.False(inCombat);
    }

    [Fact]
    public void Everybody_who_fights_hears_of_a_heal()
    {
        // The healer is neither registered nor active and hears of it as the one who was healed.
        // Asleep is registered but not active, and hears nothing.
        BaseStats healer = _fight.Bystander(), awake = _fight.Bystander(), asleep = _fight.Bystander();
        Combat.RegisterEncounter(asleep);
        Combat.AddActiveEnemy(awake);
        var heard = new List<HealthChangedEvent>();
        using var watch = Combat.OnHealthChanged.Subscribe(heard.Add);

        healer.ModifyHealth(new HealthChangedSource(healer, 50));
        Assert.Equal([awake, healer], heard.Select(change => change.Target));
        // What awake hears changes no health of its own: the delta is 0, while the 50 healed
        // travels as threat in the healer's name, with no text to draw.
        Assert.Equal((healer, 50, 0, false),
            (heard[0].Source.Entity, heard[0].Source.ThreatValue, heard[0].Delta, heard[0].Source.DrawText));
    }

    [Fact]
    public void Those_who_are_aimed_at_are_known_with_all_who_aim()
    {
        TargetTracker archer = new(), knight = new();
        BaseStats first = _fight.Bystander(null, archer), second = _fight.Bystander(null, knight), target = _fight.Bystander();
        TargetedBaseStats[] aimedAt = [];
        int told = 0;
        var watch = Combat.ObserveTargetedBaseStats.Subscribe(all => (aimedAt, told) = (all, told + 1));
        archer.SetTarget(target);
        archer.SetTarget(target);
        // Once for the subscription and once for the first aim; aiming at the same target again
        // tells nobody.
        Assert.Equal(2, told);
        knight.SetTarget(target);
        Assert.Equal([archer, knight], Assert.Single(aimedAt).Trackers);

        TargetedBaseStats[] latecomer = [];
        // Whoever subscribes late is given the present state at once, without waiting for the next
        // change.
        var another = Combat.ObserveTargetedBaseStats.Subscribe(all => latecomer = all);
        Assert.Equal(target, Assert.Single(latecomer).Targeted);

        target.Object.Destroy();
        _fight.Frame();
        _fight.Frame();
        Assert.Null(archer.Target);
        Assert.Empty(aimedAt);

        // Both watchers leave first, so the next aim happens while nobody listens. The newcomer
        // must still get one list, holding second alone.
        watch.Dispose();
        another.Dispose();
        archer.SetTarget(second);
        var heard = new List<TargetedBaseStats[]>();
        using var newcomer = Combat.ObserveTargetedBaseStats.Subscribe(heard.Add);
        Assert.Equal(second, Assert.Single(Assert.Single(heard)).Targeted); // and nothing of old
    }

    [Fact]
    public void The_main_target_is_whom_most_heroes_fight_and_stays_so_when_others_draw_level()
    {
        TargetTracker[] heroes = [new(), new(), new()];
        // Gives each hero tracker a body and keeps the third one's, so that this hero can fall
        // later.
        var fallen = Array.ConvertAll(heroes, hero => _fight.Bystander(null, hero))[2];
        BaseStats boss = _fight.Foe(), choir = _fight.Foe(), hero = _fight.Hero();
        BaseStats? main = null;
        using var watch = Combat.ObserveMainTarget.Subscribe(target => main = target);
        TargetTracker[] foes = [new(), new(), new()];
        foreach (var foe in foes)
        {
            _fight.Bystander(null, foe);
            foe.SetTarget(hero);
        }
        // Three foes aim at the hero, and none of that counts: only the aims of heroes make a main
        // target.
        Assert.Null(main);
        heroes[0].SetTarget(choir);
        heroes[1].SetTarget(boss);
        // One hero each is a draw, and choir was there first. The third hero makes it two to one
        // for boss.
        Assert.Equal(choir, main);
        heroes[2].SetTarget(boss);
        Assert.Equal(boss, main);
        fallen.SetHealth(0);
        // Letting go of choir and taking it up again, with the third hero dead, must not win it
        // the place. That happens only when heroes[1] leaves boss too.
        heroes[0].SetTarget(null);
        heroes[0].SetTarget(choir);
        Assert.Equal(boss, main);
        heroes[1].SetTarget(choir);
        Assert.Equal(choir, main);
    }

    [Fact]
    public void A_showtime_lends_the_place_its_fog()
    {
        AbilityVFXSettings? look = null;
        // The settings in force must arrive during the subscription itself, as the next line reads
        // them.
        _fight.Get<AbilityVFXService>().VFXSettings.Subscribe(inForce => look = inForce);
        var fog = look!.FogSettings;
        var caster = _fight.Bystander();
        Ability first = Make.Ability(), second = Make.Ability();
        Assert.Equal((60, 90), (_fight.Light.FogFrom, _fight.Light.FogTo));

        Combat.RegisterShowTimeEvent(caster, first);
        // The later showtime replaces the first. The place's own 60 and 90 must outlast this: were
        // the fog in force remembered here instead, clearing would bring back that of the first
        // showtime.
        Combat.RegisterShowTimeEvent(caster, second);
        Assert.Equal((new ShowTimeInstance(caster, second), fog.Start, fog.End),
            (Combat.ShowTimeInstance, _fight.Light.FogFrom, _fight.Light.FogTo));
        Combat.ClearShowTime();
        Combat.ClearShowTime();
        Assert.Equal((default(ShowTimeInstance), 60, 90), (Combat.ShowTimeInstance, _fight.Light.FogFrom, _fight.Light.FogTo));
    }

    public void Dispose() => _fight.Dispose();
}
