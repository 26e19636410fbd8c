/*
 * Checks what players read about mana: the price on a card, the mark on mana that should be kept,
 * and the amount just gained. The tests set up a QuietFight, bring the party's mana to an exact
 * number, and let a frame pass before they read the panels, since the display follows the state
 * only then.
 */
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Encounters;

namespace Game.Tests.Screens;

/// <summary>Players choose between two cards by what both cost, so they see it before they press.</summary>
public class CardPriceTests
{
    [Theory]
    [InlineData(37, true)]
    [InlineData(39, false)]
    public void Mana_for_the_next_answer_is_marked_as_long_as_another_card_would_drink_it(int mana, bool isMarked)
    {
        using var fight = new QuietFight();
        fight.GetReady();
        // ModifyMana adds, so the difference to the present amount sets it exactly.
        fight.Party.ModifyMana(mana - fight.Party.Mana);
        fight.Play.Frame();
        // The prices make 38 together. With 37, paying one leaves too little for the other (37 -
        // 20 = 17); with 39 there is enough for both.
        Assert.Equal(("18", "20"), (fight.Read($"{QuietFight.OdellsPanel}/price"), fight.BrunasPanel.Find("price/amount")!.Get<Label>()!.Text));
        Assert.Null(fight.Play.Ui.TryFind("mana/kept"));

        GreatBlows.Of(fight.Foe("creaky-chair")).First(static blow => GreatBlows.CallOf(blow) == BlowAnswer.Stop).StartChannelling(fight.Bruna.Stats);
        fight.Play.For(0.2f);
        // Set once more, because the amount may have changed while time passed.
        fight.Party.ModifyMana(mana - fight.Party.Mana);
        fight.Play.Frame();
        Assert.Equal(isMarked, fight.Play.Ui.TryFind("mana/kept") != null);
    }

    [Fact]
    public void Between_two_fights_cards_sleep_and_have_no_price()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        Assert.Null(fight.Play.Ui.TryFind($"{QuietFight.OdellsPanel}/button/asleep"));
        fight.Play.Service<EncounterService>().ClearEvent();
        fight.Play.Frame();
        Assert.NotNull(fight.Play.Ui.TryFind($"{QuietFight.OdellsPanel}/button/asleep"));
        Assert.Null(fight.Play.Ui.TryFind($"{QuietFight.OdellsPanel}/price"));
    }

    /// <summary>A right answer fills a good part of the bar. Players saw it leap, and had to guess why.</summary>
    [Theory]
    [InlineData(18, "48/100 +18")]
    [InlineData(2, "32/100")]
    public void Beside_what_there_is_stands_for_a_moment_what_has_come_at_once_and_not_what_plain_hits_bring(float gain, string says)
    {
        using var fight = new QuietFight();
        fight.GetReady();
        fight.Party.ModifyMana(30 - fight.Party.Mana);
        fight.Play.Frame();
        // From 30, a gain of 18 is shown beside the new total of 48, while a gain of 2 only
        // changes it to 32.
        fight.Party.ModifyMana(gain);
        fight.Play.Frame();
        Assert.Equal(says, fight.Play.Ui.Read("mana"));
        Assert.Empty(fight.Play.Ui.ProofreadAtAllSizes());
        // The addition has to be gone after two seconds, with the total unchanged.
        fight.Play.For(2);
        Assert.Equal($"{30 + gain}/100", fight.Play.Ui.Read("mana"));
    }
}
