using Fights;
using Talvik.Abilities;
using Talvik.Fight;

namespace Game.Tests.Combat;

/// <summary>What cards say between the rings. Players learn it from a few pictures, and then rely on it.</summary>
public sealed class CardAdviceTests : ArenaTests
{
    private IReadOnlyList<CardAdvice> Advice => Arena.Service<CardAdviceService>().Look();

    /// <summary>Also while the foe stands open and asks another card to hit hard.</summary>
    [Fact]
    public void Ice_on_a_foe_is_offered_to_whoever_can_burst_it_after_each_of_its_rings()
    {
        var fight = Meet(["bruna", "pim"], "keepers/family-trunk/level-1");
        var (bruna, pim) = (fight.Heroes[0].Own(), fight.Heroes[1].Own());
        foreach (var answer in new[] { bruna, pim })
        {
            var blow = AwaitBlow(40);
            fight.Party.ModifyMana(100);
            answer.Recharge();
            Arena.For(0.3f);
            answer.StartChannelling(answer == pim ? fight.Foes[0] : null);
            AwaitEnd(blow);
            Assert.NotNull(GreatBlows.FindOpening(fight.Foes[0]));
            if (answer == bruna) pim.StartChannelling(fight.Foes[0]);
            Arena.For(1);
            bruna.Recharge();
            fight.Party.ModifyMana(100);
            Assert.Equal((CardSays.Offers, 1), (Advice[0].Says, Advice[0].Count));
        }
    }

    /// <summary>However it came to that.</summary>
    [Theory]
    [InlineData(0.49f, true)]
    [InlineData(0.51f, false)]
    public void Healers_are_asked_for_as_soon_as_half_of_a_heros_health_is_gone(float health, bool isAsked)
    {
        var fight = Meet(["bruna", "odell"], "dust-bunny");
        fight.Party.ModifyMana(100);
        fight.Heroes[0].Stats.SetHealth(health * fight.Heroes[0].Stats.GetMaxHealth());
        Assert.Equal(isAsked, Advice[1].Says == CardSays.Helps);
    }
}
