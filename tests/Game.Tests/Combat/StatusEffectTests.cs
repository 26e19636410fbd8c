/*
 * Checks how status effects come, displace each other and end on a single fighter. Each test makes
 * effects with Effect(), hands them to the fighter either directly or as part of a blow, and then
 * reads the running instances, the fighter's stats or what the call returned. Time passes only
 * where a test advances the fight. The fighter starts with 10 Attack and 5 MoveSpeed, to which
 * these stats must return once the effects are gone.
 */
using R3;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Combat;

public sealed class StatusEffectTests : IDisposable
{
    private readonly Skirmish _fight = new();
    private readonly BaseStats _fighter;

    /// <summary>
    /// xUnit creates the class anew for each test case, so no effect carries over from one case to
    /// the next.
    /// </summary>
    public StatusEffectTests() => _fighter = _fight.Bystander();

    private EntityStatusEffects Effects => _fighter.StatusEffects!;

    /// <summary>
    /// Lists names in the order in which the instances are held, oldest first, so the expected
    /// strings check order as well as presence.
    /// </summary>
    private string Running => string.Join(' ', Effects.ActiveEffectInstancesValue.Select(instance => instance.StatusEffect.EffectName));

    [Theory]
    // Control and damage: the new one takes the place of the old.
    [InlineData("stun stun", "stun")]
    [InlineData("stun sleep", "sleep")]
    [InlineData("burn stun poison", "stun poison")]
    // Changed stats: up to three beside each other, then the oldest goes.
    [InlineData("might haste guard", "might haste guard")]
    [InlineData("might haste guard sharp", "haste guard sharp")]
    [InlineData("might might", "might might")]
    // Opposites end each other.
    [InlineData("haste might weaken", "haste")]
    [InlineData("haste might weaken weaken", "haste weaken")]
    // One that gnaws makes way for any other.
    [InlineData("rot might haste", "might haste")]
    public void Effects_on_one_fighter_get_along_by_rules(string applied, string running)
    {
        // A repeated name must reuse the same StatusEffect object, since Effect() makes a new one
        // on each call. Otherwise "might might" would test two unrelated effects that happen to
        // share a name.
        var known = new Dictionary<string, StatusEffect>();
        foreach (string name in applied.Split(' '))
        {
            if (!known.TryGetValue(name, out var effect)) known[name] = effect = Effect(name);
            Effects.AddStatusEffect(new StatusEffectConfig(effect, 1, false, 10), this);
        }
        Assert.Equal(running, Running);
    }

    [Fact]
    public void An_effect_changes_its_stat_until_its_time_is_over()
    {
        var might = Effect("might");
        var instance = Effects.AddStatusEffect(new StatusEffectConfig(might, 2, isMultiplier: true, duration: 1), this)!;
        float left = 0;
        using var watch = instance.ObserveDurationPercentLeft().Subscribe(part => left = part);
        _fight.For(seconds: 0.5f);
        // The multiplier 2 turns 10 Attack into 20. Half of the one second has passed, and the
        // share left is told as a fraction from 1 down to 0.
        Assert.Equal(20, _fighter.GetStatValue(Stat.Attack));
        Assert.Equal(0.5f, left, 0.01f);

        _fight.For(seconds: 0.6f);
        Assert.Equal((10, ""), (_fighter.GetStatValue(Stat.Attack), Running));
    }

    [Fact]
    public void Effects_end_with_whoever_bears_them_or_by_the_hand_that_gave_them()
    {
        StatusEffect might = Effect("might"), haste = Effect("haste");
        object friend = new(), stranger = new();
        // A duration of -1 never runs out, as the 100 seconds below show. The giver is part of
        // what identifies an instance, so taking back the friend's might leaves the stranger's
        // might and the friend's own haste.
        Effects.AddStatusEffect(new StatusEffectConfig(might, 5, false, duration: -1), friend);
        Effects.AddStatusEffect(new StatusEffectConfig(might, 5, false, duration: -1), stranger);
        Effects.AddStatusEffect(new StatusEffectConfig(haste, 5, false, duration: -1), friend);
        _fight.For(seconds: 100);
        Effects.RemoveStatusEffect(might, friend);
        Assert.Equal("might haste", Running);
        Assert.Equal((true, false, 1),
            (Effects.HasStatusEffect(might, stranger), Effects.HasStatusEffect(might, friend), Effects.CountStatusEffectInstances(haste)));

        // Takes all 1000 health. Death ends every effect, whoever gave it, and undoes its stat
        // change.
        _fighter.ModifyHealth(new HealthChangedSource(null, -1000));
        Assert.Equal(("", 10, 5), (Running, _fighter.GetStatValue(Stat.Attack), _fighter.GetStatValue(Stat.MoveSpeed)));
    }

    [Fact]
    public void A_deadly_blow_leaves_no_effect_for_the_revival()
    {
        var blow = new HealthChangedSource(null, -1000);
        // With an endless stun, a leftover effect would still hold the fighter after the revival;
        // one that runs out could hide the mistake.
        blow.SetAppliedStatusEffect(this, new StatusEffectConfig(Effect("stun"), 1, false, duration: -1));
        Assert.Null(_fighter.ModifyHealth(blow)!.StatusEffectAdded);
        _fighter.ModifyHealth(new HealthChangedSource(null, 500) { Resurrect = true });
        Assert.False(_fighter.IsIncapacitated);
    }

    [Fact]
    public void Luck_and_resistance_keep_effects_away()
    {
        StatusEffect stun = Effect("stun"), burn = Effect("burn");
        _fighter.Config!.StatusEffectResistances = [burn];
        var blocked = new List<StatusEffect>();
        using var watch = Effects.ObserveStatusEffectBlocked().Subscribe(blocked.Add);

        // Against a chance of 0.3, a roll of 0.29 lets the effect through and 0.31 keeps it away.
        using var luck = new ScriptedRandom(0.29, 0.31);
        var likely = new StatusEffectConfig(stun, 1, false, 1).With("chance", 0.3f);
        Assert.NotNull(Effects.AddStatusEffect(likely, this));
        Assert.Null(Effects.AddStatusEffect(likely, this));
        Assert.Null(Effects.AddStatusEffect(new StatusEffectConfig(burn, 1, false, 1), this));
        Assert.Null(Effects.AddStatusEffect(null, this));
        // Only resistance is reported as blocked. Bad luck and a missing config return null
        // without a word.
        Assert.Equal([burn], blocked);
    }

    [Fact]
    public void A_blow_leaves_its_effect_unless_it_went_wide()
    {
        var stun = new StatusEffectConfig(Effect("stun"), 1, false, 1);
        var blow = new HealthChangedSource(null, -1);
        blow.SetAppliedStatusEffect(this, stun);
        Assert.NotNull(_fighter.ModifyHealth(blow)!.StatusEffectAdded);
        Assert.True(_fighter.IsIncapacitated);

        blow.Missed = true;
        Assert.Null(_fighter.ModifyHealth(blow)!.StatusEffectAdded);
        // The same blow object is used again, so the flag has to be cleared first. Otherwise the
        // old miss, and not the evasion of 1, would explain the missing effect.
        blow.Missed = false;
        _fighter.Config!.BaseEvasion = 1;
        Assert.Null(_fighter.ModifyHealth(blow)!.StatusEffectAdded);
    }

    public void Dispose() => _fight.Dispose();

    /// <summary>
    /// Builds an effect from its name alone. "might" and "weaken" both fall through to Attack and
    /// differ only in type, which makes them opposites; an unknown name acts like "might". "rot"
    /// shares its stat with the damage effects but its group with the stat changes. The member
    /// names are given as text, so the compiler does not notice if one of them is renamed.
    /// </summary>
    private static StatusEffect Effect(string name)
    {
        var (group, stat) = name switch
        {
            "stun" or "sleep" => (StatusEffectGroup.Control, Stat.Stun),
            "burn" or "poison" => (StatusEffectGroup.Damage, Stat.Dot),
            "rot" => (StatusEffectGroup.StatAlteration, Stat.Dot),
            "haste" => (StatusEffectGroup.StatAlteration, Stat.MoveSpeed),
            "guard" => (StatusEffectGroup.StatAlteration, Stat.Defense),
            "sharp" => (StatusEffectGroup.StatAlteration, Stat.CritRate),
            _ => (StatusEffectGroup.StatAlteration, Stat.Attack),
        };
        return new StatusEffect().With("effectName", name).With("statusEffectGroup", group).With("effectingStat", stat)
            .With("statusEffectType", name == "weaken" ? StatusEffectType.Negative : StatusEffectType.Positive);
    }
}
