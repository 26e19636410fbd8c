using Fights;
using R3;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Combat;

/// <summary>Whoever has saved a charged card for a whole fight gets more for it than for any other.</summary>
public sealed class GreatTrickTests : ArenaTests
{
    /// <summary>The fight lasts for as long as the slowest card needs to heal all that it does.</summary>
    private const float AllDone = 14;

    /// <summary>
    /// At each level of it, and whether or not its foe stands open. Each hero has a coin: what foes lose, what friends get back, or time.
    /// </summary>
    [Fact]
    public void Each_takes_half_as_much_again_from_one_foe_as_a_doubled_card_of_that_hero_or_heals_or_stuns_as_much_longer()
    {
        List<string> weak = [];
        foreach (var hero in Arena.Assets.All<CharacterConfig>())
        {
            Func<Deed, float> coin = hero.Role switch
            {
                CharacterRole.DPS => static deed => deed.Harm,
                CharacterRole.Healer => static deed => deed.Healed,
                _ => static deed => deed.Dizzy,
            };
            var usual = Play(hero, hero.Attacks.Single(static ability => ability.Type.IsUsualCard()), isOpen: true);
            float doubled = coin(usual) * (hero.Role == CharacterRole.DPS ? 2 : 1);
            foreach (var (level, skill) in hero.SkillTree!.BaseSkill.SkillTreeNodes.Index())
            {
                var great = Play(hero, skill.Ability!, isOpen: level == 1);
                if (!(coin(great) >= 1.5f * doubled) || great.MostHealed < usual.MostHealed)
                    weak.Add($"{skill.Ability!.Name}, level {level + 1}: {great} after {usual}");
            }
        }
        Assert.True(weak.Count == 0, string.Join('\n', weak));
    }

    /// <summary>Two threats are the bad moment for which players keep it.</summary>
    [Theory]
    [InlineData("bruna", "kez", "odell")]
    [InlineData("rook", "pim", "juno")]
    [InlineData("dom", "marlo", "vex")]
    [InlineData("tavi", "corin", "hollis")]
    public void Any_of_them_answers_both_of_a_pair_whatever_they_ask_for_and_leaves_both_makers_wide_open(params string[] squad)
    {
        for (int slot = 0; slot < squad.Length; slot++)
        {
            var fight = Meet(new Lineup(squad, ["creaky-chair", "candlewick"], [], Power: 200, Charged: true));
            foreach (var foe in fight.Foes)
            {
                foe.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
                foe.SetHealth(0.45f * foe.GetMaxHealth()); // they ask for two things in a row only late
            }
            Combat.MeasureFoes(power: 200, pairs: 1);
            Arena.Until(() => fight.Foes.All(static foe => GreatBlows.FindForetold(foe) != null), seconds: 30);
            Arena.Until(() => GreatBlows.IsAnyWoundUp(Combat), seconds: 6);
            var asked = GreatBlows.FindNext(Combat)!;
            Arena.For(0.2f);
            Assert.NotNull(Arena.Service<BlowAnswerService>().FindUseNow(slot));
            Press(slot);
            Arena.For(1);
            Assert.True(asked.WasCalledOff && GreatBlows.WasOneOfAll(asked), squad[slot]);
            Assert.All(fight.Foes, static foe => Assert.Equal(2, GreatBlows.WeaknessOf(foe)));
            Throughout(seconds: 2, () => Assert.False(GreatBlows.IsAnyWoundUp(Combat)));
        }
    }

    /// <summary>A full bar was half empty a moment later, and nothing on the screen said why.</summary>
    [Theory]
    [InlineData("creaky-chair")]
    [InlineData("landlord")]
    public void Neither_a_missed_great_blow_nor_a_fall_takes_any_of_one(string foe)
    {
        var fight = new Fight(Arena, new Lineup(["bruna", "odell"], [foe], [], Power: 200, Charged: true), seed: 1);
        foreach (var hero in fight.Heroes) hero.Stats.Disarm();
        bool isStruck = false;
        using var watch = Combat.OnHealthChanged
            .Subscribe(change => isStruck |= change.IsWound && change.Source.Ability is { } blow && GreatBlows.IsSeenComing(blow));
        Arena.Until(() => isStruck, seconds: 30);
        Arena.For(0.3f);
        AssertFull();
        fight.Heroes[0].Stats.SetHealth(0);
        fight.Foes[0].SetHealth(0);
        fight.Party.CatchBreath();
        AssertFull();

        void AssertFull() => Assert.All(fight.Heroes, static hero => Assert.Equal(1, hero.AbilitySet.Supercharge!.ChargeModule.Progress));
    }

    /// <summary>With three or four at once nobody had to ask whose card a sign was for.</summary>
    [Fact]
    public void One_fills_the_slower_the_more_friends_have_full_ones()
    {
        var fight = Meet(new Lineup(["bruna", "odell", "pim"], ["dust-bunny"], [], Power: 200, Charged: true));
        var (own, other) = (fight.Heroes[0].AbilitySet.Supercharge!.ChargeModule, fight.Heroes[1].AbilitySet.Supercharge!.ChargeModule);
        float slowly = Fill();
        other.StartCharging();
        Assert.InRange(Fill() / slowly, 1.9f, 2.1f);

        float Fill()
        {
            own.StartCharging();
            fight.Heroes[0].Stats.SetHealth(fight.Heroes[0].Stats.GetMaxHealth());
            fight.Heroes[0].Stats.ModifyHealth(new HealthChangedSource(fight.Foes[0], -5) { AbilityType = AbilityType.BasicAttack });
            return own.Progress;
        }
    }

    /// <summary>Players saw it come down on somebody who was nearly beaten, while the boss only lost a shield.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void One_that_comes_down_in_one_place_does_so_on_the_boss_rather_than_on_a_helper_who_is_nearly_beaten(bool isAsked)
    {
        var lineup = new Lineup(["bruna", "kez", "odell"], ["dust-bunny", "keepers/family-trunk/level-1"], [], Power: 200, Charged: true);
        var fight = new Fight(Arena, lineup, seed: 1);
        var (bunny, trunk) = (fight.Foes[0], fight.Foes[1]);
        foreach (var friend in fight.Heroes) friend.Stats.IgnoreDamage = true;
        bunny.IgnoreDamage = true;
        if (isAsked) Arena.Until(() => trunk.Shield > 0 && GreatBlows.IsAnyWoundUp(Combat), seconds: 40);
        else Arena.For(1);
        bunny.Transform.Position = trunk.Transform.Position + new Vector3(4, 0, 0);
        bunny.SetHealth(0.1f * bunny.GetMaxHealth());
        float taken = 0;
        using var watch = Combat.OnHealthChanged.Where(change => change.Target == trunk && change.IsSuperchargeHit)
            .Subscribe(change => taken -= change.Delta / trunk.GetMaxHealth());
        Press(slot: 1);
        Arena.For(2.5f);
        Assert.InRange(taken, 0.045f, 0.3f);
    }

    /// <summary>
    /// One took half of a boss on the first evening, and another next to nothing of a later one. Then all took the same, and nothing that players had
    /// learnt or dared was worth anything. Into an opening it is the greatest blow that there is, and more so into a wide one, but two of them took a
    /// great boss to its end: no single press takes more than an eighth.
    /// </summary>
    [Theory]
    [InlineData("pim", "landlord", 200)]
    [InlineData("kez", "madame-avalanche", 3000)]
    [InlineData("rook", "snow-plough", 3000)]
    public void Each_that_strikes_is_felt_by_whoever_leads_the_fight_more_if_it_is_better_and_most_into_a_wide_opening(
        string hero, string leader, int power)
    {
        float usual = Take(strength: 1, isWide: false);
        Assert.InRange(usual, leader == "snow-plough" ? 0.045f : 0.075f, leader == "snow-plough" ? 0.21f : 0.115f);
        Assert.InRange(Take(strength: 1.2f, isWide: false) / usual, 1.01f, 1.2f);
        float wide = Take(strength: 1, isWide: true), most = leader == "snow-plough" ? 1 : 0.125f;
        Assert.InRange(wide, MathF.Min(1.9f * usual, 0.9f * most), MathF.Min(2.1f * usual, most));

        float Take(float strength, bool isWide)
        {
            var fight = new Fight(Arena, new Lineup([hero, "bruna", "odell"], [leader], [], power, Charged: true), seed: 1);
            foreach (var friend in fight.Heroes) friend.Stats.IgnoreDamage = true;
            fight.Heroes[1].AbilitySet.Supercharge!.ChargeModule.StartCharging(); // she is to stop it with her usual card
            var (foe, trickster) = (fight.Foes[0], fight.Heroes[0]);
            (foe.Config!.BaseEvasion, trickster.Stats.Config!.AttackVariance) = (0, 0);
            trickster.Stats.AddStatModifier(Stat.Attack, strength, isMultiplier: true, modifyBase: false);
            var blow = AwaitBlow(longest: 60, BlowAnswer.Stop);
            if (isWide) Arena.Until(() => GreatBlows.IsLate(blow), 4);
            Press(1);
            AwaitEnd(blow);
            Arena.For(0.1f);
            Assert.Equal(isWide ? 2 : 1, GreatBlows.WeaknessOf(foe));
            float taken = 0;
            using var watch = Combat.OnHealthChanged
                .Where(change => change.Target == foe && change.Source.AbilityType == AbilityType.SuperchargeAbility)
                .Subscribe(change => taken -= change.Delta / foe.GetMaxHealth());
            Assert.True(trickster.TriggerAbility(trickster.AbilitySet.Supercharge!));
            Arena.For(4);
            return taken;
        }
    }

    private Deed Play(CharacterConfig config, Ability card, bool isOpen)
    {
        var fight = Begin([config.AssetName.Split('/')[1], .. new[] { "bruna", "pim", "odell" }.Where(name => name != config.Id).Take(2)],
            ["creaky-chair"]);
        var (hero, foe) = (Array.Find(fight.Heroes, hero => hero.Config == config)!, fight.Foes[0]);
        foe.AddStatModifier(Stat.MaxHealth, 1000, isMultiplier: true, modifyBase: true);
        foe.SetHealth(foe.GetMaxHealth());
        hero.Stats.Config!.AttackVariance = hero.Stats.Config.BaseCritChance = 0;
        hero.AbilitySet.SetActionList([config.Attacks[0], card,
            .. config.Attacks.Where(static ability => ability.Type == AbilityType.PassiveAbility)]);
        foreach (var friend in fight.Heroes)
        {
            friend.Stats.IgnoreDamage = true;
            friend.Stats.SetHealth(friend.Stats.GetMaxHealth() * 0.1f);
        }
        Arena.For(0.5f);
        var played = hero.AbilitySet.ActionList[1];
        played.Recharge();
        if (isOpen) foe.StatusEffects!.AddStatusEffect(Arena.Service<StatusEffectConfig>("offGuard"), GreatBlows.Of(foe).First().ChargeModule);
        float harm = 0, dizzy = 0;
        Dictionary<BaseStats, float> healed = [];
        using var watch = Combat.OnHealthChanged.Subscribe(change =>
        {
            if (change.Target == foe && change.Source.Ability == played) harm -= change.Delta;
            if (change.Delta > 0 && change.Target.IsPlayer()) healed[change.Target] = healed.GetValueOrDefault(change.Target) + change.Delta;
        });
        Assert.True(hero.TriggerAbility(played));
        Throughout(AllDone, () => dizzy += foe.GetStatValue(Stat.Stun) > 0 ? FightGame.FrameTime : 0);
        return new Deed(harm, healed.Values.Sum(), healed.Values.DefaultIfEmpty().Max(), dizzy);
    }

    /// <param name="MostHealed">What one friend got back.</param>
    /// <param name="Dizzy">Seconds.</param>
    private readonly record struct Deed(float Harm, float Healed, float MostHealed, float Dizzy);
}
