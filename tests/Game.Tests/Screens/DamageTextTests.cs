/*
 * Checks what players get to read about damage and healing in a fight: which numbers appear, where
 * they stand and how they are added up. Each case sets up a QuietFight, brings in foes, changes
 * health directly or plays a card by key, lets time pass and reads the banners, signs or
 * rectangles on the screen. Where a card is needed, it is dealt before GetReady. Expected sums
 * come either from the changes the fight itself reports or from health values chosen to leave a
 * known amount.
 */
using Engine.Figures;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Common.UI;
using Talvik.Fight;
using Talvik.Presentation.Cameras;
using Talvik.Screens.CombatHud;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Screens;

public class DamageTextTests
{
    [Fact]
    public void The_sign_of_a_status_covers_no_digit_of_what_it_takes()
    {
        using var fight = new QuietFight();
        var (chair, other) = (fight.Foe("creaky-chair"), fight.Foe("creaky-chair", aside: 2));
        chair.ModifyHealth(new HealthChangedSource(other, -5)
        {
            StatusEffect = fight.Play.Asset<StatusEffect>("statuses/chilly"),
            IgnoreEvasion = true,
        });
        fight.Play.For(0.3f);
        var text = Assert.Single(fight.Play.Loop.Scenes.FindAll<DamageTextUI>()).Object;
        var sign = text.Find("word/star/effect")!;
        Assert.True(sign.ActiveInScene);
        // Screen rectangles are compared, so the sign has to end before the label begins, wherever
        // the two hang in the hierarchy.
        Assert.True(UIUtils.GetScreenRect((UiRect)sign.Transform).Right < UIUtils.GetScreenRect(text.GetBelow<Label>()!).Left);
    }

    /// <summary>
    /// Some blows hurt in two ways, hit several heroes, or come down three times. Players read one number, and nothing covers the fight.
    /// </summary>
    [Fact]
    public void What_a_great_blow_takes_from_the_whole_squad_is_one_number_beside_the_mistake()
    {
        using var fight = new QuietFight();
        var chair = fight.Foe("creaky-chair", ahead: 20);
        float lost = 0;
        // The pauses lie between the blows, and lost is not reset, so the sign has to carry the
        // sum on from one blow to the next.
        foreach (float pause in (float[])[0.1f, 0.5f, 0.5f])
        {
            foreach (var hero in (BaseStats[])[fight.Bruna.Stats, fight.Odell.Stats])
                lost -= hero.ModifyHealth(new HealthChangedSource(chair, -200) { IgnoreDefence = true, IgnoreEvasion = true })!.Delta;
            fight.Play.Frame();
            // One tuple checks three places at once: no loose numbers, the whole sum at the sign,
            // and no separate number on Odell's panel.
            Assert.Equal(("", $"-{MathF.Ceiling(lost)}", null),
                (fight.Play.Ui.Read("numbers"), fight.Read("signs/too-soon/sign/tag/cost"), fight.Read($"{QuietFight.OdellsPanel}/hit")));
            fight.Play.For(pause);
        }
    }

    /// <summary>
    /// Whoever has pressed it wants to know what it did, and not to add up. Of a tank's card that is whom it has made dizzy.
    /// </summary>
    [Theory]
    [InlineData("abilities/pim/unlabelled-flask", @"^Unlabelled Flask \d+$")]
    [InlineData("abilities/bruna/door-slam", "^Dizzy x3 Door Slam$")]
    public void What_a_card_does_to_several_foes_is_told_once_beside_its_name(string card, string banner)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, card);
        fight.GetReady();
        // Three foes side by side, which is where the x3 of the door slam comes from.
        foreach (int aside in (int[])[-1, 0, 1]) fight.Foe("creaky-chair", aside: aside);
        fight.Play.For(0.2f);
        fight.Play.Press("<Keyboard>/2");
        fight.Play.For(1);
        Assert.Equal("", fight.Play.Ui.Read("numbers"));
        // The pattern is anchored at both ends, so a second number or a second name would not
        // match.
        Assert.Matches(banner, fight.Read("hud/cast"));
    }

    /// <summary>Names are for what players can plan. A card that is ready again at once stays in its place.</summary>
    [Fact]
    public void What_a_clique_s_blow_sets_off_counts_but_has_no_name_and_a_card_that_is_played_again_no_second_sum()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        var chair = fight.Foe("creaky-chair");
        chair.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
        var dizzy = fight.Play.Asset<StatusEffect>("statuses/dizzy");
        // The chair is dizzy beforehand so that the flask sets off a combo.
        chair.StatusEffects!.AddStatusEffect(new StatusEffectConfig(dizzy, 1, isMultiplier: false, duration: 9), source: null);
        int combos = 0;
        using var watch = fight.Play.Service<CombatService>().OnHealthChanged.Subscribe(change => combos += change.Source.IsCombo ? 1 : 0);
        for (int i = 0; i < 2; i++)
        {
            // Without a fresh card and mana the second press would play nothing.
            fight.Bruna.AbilitySet.UsualCard!.Recharge();
            fight.Party.ModifyMana(100);
            fight.Play.Press("<Keyboard>/2");
            fight.Play.For(1);
            Assert.Matches(@"^Unlabelled Flask \d+$", fight.Read("hud/cast"));
            // The second round takes over the place of the first instead of opening another
            // banner.
            Assert.Null(fight.Read("hud/cast-2"));
        }
        // Guards the rest: without a single combo, the missing names would prove nothing.
        Assert.True(combos > 0);
    }

    [Fact]
    public void Of_two_cards_that_follow_each_other_quickly_each_has_its_own_sum_and_none_stands_beside_the_other()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        // At full health there would be nothing to heal, and the second card would have no sum.
        fight.Bruna.Stats.SetHealth(fight.Bruna.Stats.GetMaxHealth() / 2);
        var chair = fight.Foe("creaky-chair");
        chair.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
        float taken = 0, healed = 0;
        // Changes without an ability give null here and drop out, like those of abilities that are
        // not cards.
        using var counting = fight.Play.Service<CombatService>().OnHealthChanged
            .Where(static change => change.Source.Ability?.Type.IsCard() == true)
            .Subscribe(change =>
        {
            // What the chair loses counts uncapped, while healing counts only as far as it took
            // effect.
            if (change.Target == chair) taken -= change.UncappedDelta;
            else healed += change.Delta;
        });
        fight.Play.Press("<Keyboard>/2");
        fight.Play.For(0.1f);
        fight.Play.Press("<Keyboard>/1");
        HashSet<string?> told = [];
        for (int frame = 0; frame < 150; frame++)
        {
            fight.Play.Frame();
            string?[] banners = [fight.Read("hud/cast"), fight.Read("hud/cast-2")];
            // In every frame at least one of the two places must be empty. The set keeps all that
            // was ever shown, so the final sums are found even if their banners have gone by the
            // end.
            Assert.True(banners is [null, _] or [_, null]);
            told.UnionWith(banners);
        }
        // Without this, a card that did nothing would be looked for with a sum of 0.
        Assert.True(taken > 0 && healed > 0);
        Assert.Contains($"Unlabelled Flask {MathF.Ceiling(taken)}", told);
        Assert.Contains($"{fight.Odell.AbilitySet.UsualCard!.Name} +{MathF.Ceiling(healed)}", told);
    }

    /// <summary>Players compare the sum with the bar of the boss.</summary>
    [Theory]
    [InlineData(1, true, " 7")] // whoever helps the boss had no more left
    [InlineData(0.99f, false, " 10")] // the bar stops there
    public void While_nothing_hurts_a_boss_the_sum_of_a_card_is_no_more_than_what_it_took(float held, bool isHelped, string sum)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Bruna, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        var knight = fight.Foe("sir-rattle");
        knight.DebugSetBaseStat(Stat.MaxHealth, 1000);
        knight.SetHealth(knight.GetMaxHealth());
        knight.ModifyAttackBlocks(99); // only the card strikes it
        // The share of its health at which the knight is held. At 0.99 of 1000 it can lose 10,
        // which is the sum in the second row; at 1 it loses nothing, and the 7 are all the dust
        // bunny had.
        knight.Held = held;
        if (isHelped) fight.Foe("dust-bunny", aside: 0.5f).SetHealth(7);
        fight.Play.Press("<Keyboard>/2");
        fight.Play.For(1);
        Assert.Equal("Unlabelled Flask" + sum, fight.Read("hud/cast"));
    }

    [Fact]
    public void No_word_makes_way_for_a_number_that_cannot_be_seen()
    {
        using var fight = new QuietFight();
        var (order, head) = (fight.Play.Loop.Scenes.FindAll<ReadingOrder>().Single(), fight.Bruna.Stats.HealthBarPosition);
        var word = fight.BrunasPanel.GetBelow<Label>()!;
        RaiseUp(fight.Bruna.Stats);
        fight.Play.For(0.2f);
        // While the number is in view, it takes one place from the word on Bruna's panel.
        Assert.Single(order.FindTaken(word));
        head.Object.Get<HeightPoint>()!.Enabled = false;
        // Against the view direction and far enough to end up behind the camera, where the number
        // cannot be seen.
        head.Position -= 100 * fight.Play.Service<CameraService>().MainCamera!.View.Forward;
        fight.Play.Frame();
        Assert.Empty(order.FindTaken(word));
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void Who_gets_up_again_is_written_within_the_picture_though_they_stand_at_its_edge(int side)
    {
        using var fight = new QuietFight();
        var bruna = fight.Bruna.Stats;
        var view = fight.Play.Service<CameraService>().MainCamera!.View;
        var head = bruna.HealthBarPosition;
        head.Object.Get<HeightPoint>()!.Enabled = false;
        // Looks 0.2 ahead but steps only 0.1, so the head stops just inside the edge and not
        // beyond it. The sign of side picks the edge: -1 left, 1 right.
        while (view.ToScreen(head.Position + 0.2f * side * view.Right).X is > 0 and var x && x < GameScreen.Width)
            head.Position += 0.1f * side * view.Right;
        RaiseUp(bruna);
        fight.Play.For(0.3f);
        var text = Assert.Single(fight.Play.Loop.Scenes.FindAll<DamageTextUI>().Select(static text => text.Object.GetBelow<Label>()!));
        var place = UIUtils.GetScreenRect(text);
        // Together the two ranges keep the label between 0 and the width of the screen, with its
        // edges in the right order.
        Assert.InRange(place.Left, 0, place.Right);
        Assert.InRange(place.Right, place.Left, GameScreen.Width);
    }

    /// <summary>
    /// Leaves room for the healing: from 0.2 of the maximum, another 0.5 makes 0.7, so the cap cuts
    /// nothing off.
    /// </summary>
    private static void RaiseUp(BaseStats hero)
    {
        hero.SetHealth(0.2f * hero.GetMaxHealth());
        hero.ModifyHealth(new HealthChangedSource { Delta = 0.5f * hero.GetMaxHealth(), Resurrect = true });
    }
}
