using Talvik.Abilities;
using Talvik.Stats;
using Talvik.StatusEffects;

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
        chair.AddStatModifier(Stat.MaxHealth, 100, isMultiplier: true, modifyBase: true);
        GreatBlows.Of(chair).First().StartChannelling(fight.Bruna.Stats);
        fight.Play.For(1);
        Assert.Equal("Stopped!", Press(2));
        fight.Play.For(1.7f);
        Assert.Equal("Great hit!", Press(1));
        fight.Play.For(10);
        Assert.Equal("", Press(1));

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

    /// <summary>Praise for each of them would be worth nothing.</summary>
    [Theory]
    [InlineData(0, "Great hit!")]
    [InlineData(1e5f, null)]
    public void A_hit_is_great_only_beside_the_others_of_its_fight(float before, string? told)
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/kez/rocket-ride");
        fight.GetReady();
        var chair = fight.Foe("creaky-chair");
        chair.AddStatModifier(Stat.MaxHealth, 10000, isMultiplier: true, modifyBase: true);
        chair.Change(-before, by: fight.Bruna.Stats);
        var opening = new StatusEffectConfig(fight.Play.Asset<StatusEffect>("statuses/off-guard"), -30, isMultiplier: false, duration: 5);
        chair.StatusEffects!.AddStatusEffect(opening, GreatBlows.Of(chair).First().ChargeModule);
        fight.Play.Press("<Keyboard>/1");
        fight.Play.For(1);
        Assert.Equal(told, fight.Read("signs/opening-hit/word"));
    }

    /// <summary>Nothing answers a great blow better.</summary>
    [Fact]
    public void Whoever_fells_a_foe_before_its_great_blow_comes_is_praised()
    {
        using var fight = new QuietFight();
        fight.Deal(fight.Odell, "abilities/corin/bullseye");
        fight.GetReady();
        var chair = fight.Foe("creaky-chair");
        fight.Foe("creaky-chair", ahead: 9);
        GreatBlows.Of(chair).First().StartChannelling(fight.Bruna.Stats);
        fight.Play.For(0.5f);
        chair.SetHealth(1);
        fight.Play.Press("<Keyboard>/1");
        fight.Play.For(1);
        Assert.Equal((true, "Stopped!"), (chair.IsDead, fight.Read("signs/stopped")));
    }
}
