using Talvik.Abilities;
using Talvik.StatusEffects;

namespace Game.Tests.Screens;

/// <summary>What a card says when there are several things to say.</summary>
public class CardWordTests
{
    [Fact]
    public void A_trap_goes_before_a_call_to_the_hero_and_that_before_a_great_blow()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        GreatBlows.Of(fight.Foe("creaky-chair")).First().StartChannelling(fight.Bruna.Stats);
        Assert.Equal("Stop!", WordsOf(fight));
        Give(fight, "called", seconds: 3);
        Assert.Equal("Answer!", WordsOf(fight));
        Assert.Equal("Answer! 2", fight.Read("signs/hero/tag"));
        GreatBlows.Of(fight.Foe("cactus-kid")).First(static blow => GreatBlows.AnswerTo(blow) == BlowAnswer.Wait).StartChannelling(fight.Bruna.Stats);
        Assert.Equal("Wait!", WordsOf(fight));
    }

    [Fact]
    public void Whoever_is_snowed_in_can_be_pressed_and_is_first_then()
    {
        using var fight = new QuietFight();
        fight.GetReady();
        Give(fight, "snowed-in", seconds: 5);
        Assert.Equal("Dig!", WordsOf(fight));
        Give(fight, "dug-for", seconds: 2);
        fight.Odell.Stats.StatusEffects!.AddStatusEffect(
            new StatusEffectConfig(fight.Play.Asset<StatusEffect>("statuses/snowed-in"), 1, isMultiplier: false, duration: 1), source: null);
        Assert.Equal("First!", WordsOf(fight));
        Assert.Equal("Next", fight.Read(QuietFight.OdellsPanel + "/note"));
        Assert.True(fight.BrunasPanel.Find("button/buried")!.ActiveInScene);
        fight.Play.For(2);
        Assert.Equal("Dig!", WordsOf(fight));
        fight.Play.For(3);
        Assert.Equal("", WordsOf(fight));
        Assert.Null(fight.Read("signs/hero/tag"));
    }

    private static void Give(QuietFight fight, string status, float seconds) => fight.Bruna.Stats.StatusEffects!.AddStatusEffect(
        new StatusEffectConfig(fight.Play.Asset<StatusEffect>($"statuses/{status}"), 1, isMultiplier: false, seconds), source: null);

    private static string WordsOf(QuietFight fight)
    {
        fight.Play.For(0.2f);
        return string.Join(' ', fight.BrunasPanel.Children
            .Where(static sign => sign is { ActiveInScene: true, Name: "stop" or "heal" or "now" or "wait" or "dig" or "note" }).Select(fight.Play.Ui.Read));
    }
}
