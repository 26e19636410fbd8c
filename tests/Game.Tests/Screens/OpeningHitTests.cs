/*
 * Plays out fights to check the words and card marks that tell players when a foe stands open and
 * what their hit was worth. A test deals its cards, calls GetReady and then puts up its foes, in
 * that order. A foe comes to stand open because a card answers its channelled blow, or through a
 * direct call to Open; one test skips this and marks the hit itself. Time moves only when the test
 * calls Play, so signs are read after a wait, and several local helpers wait before they read.
 */
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;

namespace Game.Tests.Screens;

public class OpeningHitTests
{
    /// <summary>The card that has stopped the blow is praised for that, and each further one once, however often it hits.</summary>
    [Fact]
    public void Only_a_card_that_hits_an_open_foe_is_a_great_hit()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/kez/rocket-ride");
        fight.GetReady();
        var chair = fight.Foe("creaky-chair");
        // With so much health the chair outlives the hits; a felled one could not be hit again for
        // the later checks.
        chair.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
        GreatBlows.Of(chair).First().StartChannelling(fight.Bruna.Stats);
        fight.Play.For(1);
        Assert.Equal("Stopped!", Press(2));
        // Press has already taken two seconds, so card 1 goes off 3.7 seconds after card 2 and
        // must still find the chair open.
        fight.Play.For(1.7f);
        Assert.Equal("Great hit!", Press(1));
        // By now the opening is over, and the same card earns no word.
        fight.Play.For(10);
        Assert.Equal("", Press(1));

        // Watches both signs for 40 steps of 0.05 seconds, two seconds in all, and returns the
        // words in the order they came. A word that stands for many steps is added once, because
        // it is skipped while the text already ends with it. Two different words would be joined
        // and fail the comparison.
        string Press(int card)
        {
            string told = "";
            fight.Play.Press($"<Keyboard>/{card}");
            for (int frame = 0; frame < 40; frame++)
            {
                fight.Play.For(0.05f);
                string now = fight.Read("signs/stopped") + fight.Read("signs/opening-hit");
                if (now != "" && !told.EndsWith(now, StringComparison.Ordinal)) told += now;
            }
            return told;
        }
    }

    /// <summary>
    /// The sign's clock has not run out yet, and what the card throws arrives after that. Whoever has dared is told what it was good for.
    /// </summary>
    [Theory]
    [InlineData(false, "Hit hard!", "Great hit!")]
    [InlineData(true, "Hit double!", "Double damage!")]
    public void A_card_that_is_pressed_in_the_last_moment_hits_an_open_foe(bool isLate, string asks, string told)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        var chair = fight.Foe("creaky-chair");
        chair.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
        var blow = GreatBlows.Of(chair).First();
        blow.StartChannelling(fight.Bruna.Stats);
        // The same card answers the blow either half a second in or only once it counts as late,
        // and the late answer is what doubles the damage.
        if (isLate) fight.Play.Until(() => GreatBlows.IsLate(blow), 4);
        else fight.Play.For(0.5f);
        fight.Play.Press("<Keyboard>/2");
        // FindOpening gives null until the chair stands open, so this wait has to come before the
        // next one, which reads DurationLeft from it.
        fight.Play.Until(() => GreatBlows.FindOpening(chair) != null, 3);
        fight.Play.Until(() => GreatBlows.FindOpening(chair)!.DurationLeft < 0.3f, 6);
        Assert.Equal((asks, "fist"), (fight.Read("signs/open/tag"), QuietFight.MarkOf(fight.Play.Ui.Find("heroes").Children[0])));
        fight.Play.Press("<Keyboard>/1");
        fight.Play.Until(() => fight.Read("signs/opening-hit/word") is { Length: > 0 }, 2);
        // The word is there although the opening is already gone, so the praise cannot hang on
        // FindOpening still returning one.
        Assert.Equal((told, null), (fight.Read("signs/opening-hit/word"), GreatBlows.FindOpening(chair)));
    }

    /// <summary>"Hit double!" stood over one of two, and a card that goes for the other wore no fist.</summary>
    [Fact]
    public void Where_two_stand_open_a_card_that_hits_either_says_so()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/pim/unlabelled-flask");
        fight.GetReady();
        var chairs = Array.ConvertAll((float[])[-3, 3], side => fight.Foe("creaky-chair", aside: side));
        foreach (var (i, chair) in chairs.Index())
        {
            // The first chair gets 100 and five seconds, the second 110 and 4.5, so the two are
            // not alike and OpenFoe has to name the first.
            chair.AddStatModifier(Stat.MaxHealth, 100 + 10 * i, isMultiplier: true, modifyBase: true);
            chair.Disarm();
            fight.Open(chair, seconds: 5 - 0.5f * i);
        }
        fight.Play.For(1);
        Assert.Same(chairs[0], fight.Play.Service<CardAdviceService>().OpenFoe);
        // The fist must show whichever of the two chairs the card goes for.
        Assert.Equal("fist", QuietFight.MarkOf(fight.Play.Ui.Find("heroes").Children[0]));
    }

    /// <summary>"Great hit!" stood beside three hundredths of a bar, and nothing at all beside a great trick.</summary>
    [Theory]
    [InlineData("abilities/pim/unlabelled-flask", 0.04f, null)]
    [InlineData("abilities/pim/unlabelled-flask", 0.1f, "Great hit!")]
    [InlineData("abilities/marlo/encore", 0.1f, "Smash hit!")]
    public void Of_a_boss_only_what_is_seen_on_its_bar_is_praised_and_a_great_trick_the_loudest(string name, float share, string? told)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, name);
        fight.GetReady();
        // Only a dealt supercharge can be charged; without one this does nothing, and the usual
        // card is named as the source below.
        fight.Odell.AbilitySet.Supercharge?.ChargeModule.FullyCharge();
        var boss = fight.Foe("hall-monitor", aside: 3);
        boss.AddStatModifier(Stat.MaxHealth, 1000, isMultiplier: true, modifyBase: true);
        fight.Play.Press("<Keyboard>/1");
        fight.Play.For(0.1f);
        var card = fight.Odell.AbilitySet.Supercharge ?? fight.Odell.AbilitySet.UsualCard!;
        // The hit is dealt by hand to take an exact part of the bar: a share of 0.1 takes a tenth
        // of the full health, and ignoring defence and evasion keeps it so. HitsOpening is set
        // here because the boss was never opened. A share of 0.04 earns no word and 0.1 does, so
        // the limit lies between them.
        boss.ModifyHealth(new HealthChangedSource(fight.Odell.Stats, -share * boss.GetMaxHealth())
        {
            Ability = card,
            AbilityType = card.Type,
            HitsOpening = true,
            IgnoreDefence = true,
            IgnoreEvasion = true,
        });
        fight.Play.Frame();
        Assert.Equal(told, fight.Read("signs/opening-hit/word"));
    }

    /// <summary>Players had earned a hit, and lost sight of it because somebody else began to ask.</summary>
    [Fact]
    public void Cards_that_do_not_answer_another_foe_keep_their_fist_and_its_word_comes_back_after_that()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/kez/rocket-ride");
        fight.GetReady();
        fight.Party.ModifyMana(100);
        BaseStats open = fight.Foe("creaky-chair"), other = fight.Foe("creaky-chair", ahead: 4, aside: 3);
        foreach (var chair in (BaseStats[])[open, other]) chair.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
        fight.Open(open);
        Assert.Equal(("Hit hard!", "fist", ""), Told());
        // Picks a blow that is answered by stopping it, which puts the hand on Bruna's card and
        // leaves Odell's fist alone.
        var blow = GreatBlows.Of(other).First(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Stop);
        blow.StartChannelling(fight.Bruna.Stats);
        Assert.Equal(("", "fist", "hand"), Told()); // only a fist is left of the word
        // With the other foe felled nobody asks for a stop any more, and the word over the open
        // one has to return.
        other.Fell();
        Assert.Equal(("Hit hard!", "fist", ""), Told());
        float health = open.Health;
        fight.Play.Press("<Keyboard>/1");
        fight.Play.For(1);
        Assert.True(open.Health < health);

        (string? Word, string Odells, string Brunas) Told()
        {
            fight.Play.For(0.7f);
            var odells = fight.Play.Ui.Find(QuietFight.OdellsPanel);
            return (fight.Read("signs/open/tag"), QuietFight.MarkOf(odells), QuietFight.MarkOf(fight.BrunasPanel));
        }
    }

    /// <summary>Players pressed a card without a fist, and it hit as hard.</summary>
    [Fact]
    public void A_card_that_gets_ready_while_others_are_called_to_strike_is_called_too()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/pim/unlabelled-flask");
        fight.Deal(fight.Bruna, "abilities/kez/rocket-ride");
        fight.GetReady();
        var chair = fight.Foe("creaky-chair");
        chair.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
        var card = fight.Bruna.AbilitySet.UsualCard!;
        // Spent before the chair opens, Bruna's card is not among those called at first.
        card.Spend();
        fight.Open(chair);
        // Waits until the opening is well under way. The two calls of Marks then take 0.4 seconds,
        // which leaves about 1.1 for the second reading.
        fight.Play.Until(() => GreatBlows.FindOpening(chair)!.DurationLeft < 1.5f, 5);
        Assert.Equal(("fist", ""), Marks());
        // Nothing else changes here, so the new fist can only come from the card getting ready.
        card.Recharge();
        Assert.Equal(("fist", "fist"), Marks());

        (string Odells, string Brunas) Marks()
        {
            fight.Play.For(0.2f);
            return (QuietFight.MarkOf(fight.Play.Ui.Find(QuietFight.OdellsPanel)), QuietFight.MarkOf(fight.BrunasPanel));
        }
    }

    /// <summary>Nothing answers a great blow better.</summary>
    [Fact]
    public void Whoever_fells_a_foe_before_its_great_blow_comes_is_praised()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/corin/bullseye");
        fight.GetReady();
        var chair = fight.Foe("creaky-chair");
        // A second chair further off keeps a foe standing when the first one falls.
        fight.Foe("creaky-chair", ahead: 9);
        GreatBlows.Of(chair).First().StartChannelling(fight.Bruna.Stats);
        fight.Play.For(0.5f);
        // With 1 health left the next hit fells the chair while its blow is still being
        // channelled.
        chair.SetHealth(1);
        fight.Play.Press("<Keyboard>/1");
        fight.Play.For(1);
        Assert.Equal((true, "Stopped!"), (chair.IsDead, fight.Read("signs/stopped")));
    }
}
