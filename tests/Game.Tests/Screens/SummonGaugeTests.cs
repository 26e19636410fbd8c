using Engine.Ui;
using Talvik.Abilities;
using Talvik.Summons;

namespace Game.Tests.Screens;

public class SummonGaugeTests
{
    [Fact]
    public void A_full_gauge_calls_attention_to_itself_and_drains_when_the_summon_is_called()
    {
        using var fight = new QuietFight();
        var ui = fight.Play.Ui;
        Assert.Null(ui.TryFind("summon"));
        fight.Play.Service<SummonService>()
            .SetPlayerSummon(Make.Ability<SummonAbility>(castTime: 0.1f, recast: 10, range: 10, AbilityType.MagicalAbility, []));
        fight.Play.For(2.5f);
        Assert.Equal("E", ui.Read("summon"));
        Assert.Equal(1, Charge());
        fight.Play.For(1);
        Assert.Equal("E Ready!", ui.Read("summon"));

        ui.Click("summon");
        fight.Play.For(0.5f);
        Assert.InRange(Charge(), 0.1f, 0.9f);
        Assert.Equal("E", ui.Read("summon"));
        fight.Play.For(5.6f);
        Assert.InRange(Charge(), 0.5f, 0.7f);

        float Charge() => ui.Get<Image>("summon/charge").FillAmount;
    }
}
