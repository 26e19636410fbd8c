using R3;
using Talvik.Conditions;
using Talvik.Roster;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Story;

public class StatusConditionTests
{
    /// <summary>Whoever is told of a sign has to see it, and needs time to do something about it.</summary>
    [Theory]
    [InlineData("odell", 6, true)]
    [InlineData("odell", 2.6f, false)]
    [InlineData("dom", 6, false)]
    public void A_foes_status_is_explained_if_somebody_there_can_use_it_and_has_time_to(string usedBy, float lasts, bool comes)
    {
        using var fight = new QuietFight();
        fight.GetReady();
        var condition = new FoeStatusCondition().With("usedBy", new List<CharacterConfig> { fight.Play.Asset<CharacterConfig>($"characters/{usedBy}") });
        Assert.Equal(comes, Watch(fight, condition, () => fight.Foe("creaky-chair"), lasts));
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(1.6f, false)]
    public void A_heros_status_is_explained_while_there_is_time_to_answer(float lasts, bool comes)
    {
        using var fight = new QuietFight();
        fight.GetReady();
        Assert.Equal(comes, Watch(fight, new HeroStatusCondition(), () => fight.Bruna.Stats, lasts));
    }

    /// <returns>Whether the condition ever holds, which it must not do in the first moment, nor when the status is over.</returns>
    private static bool Watch(QuietFight fight, StatusCondition condition, Func<BaseStats> join, float lasts)
    {
        var soaked = fight.Play.Asset<StatusEffect>("statuses/soaked");
        bool holds = false, hasHeld = false;
        using var watch = condition.With("status", soaked).ObserveConditionsMet().Subscribe(now => (holds, hasHeld) = (now, hasHeld || now));
        join().StatusEffects!.AddStatusEffect(new StatusEffectConfig(soaked, 1, isMultiplier: false, lasts), source: null);
        fight.Play.For(0.3f);
        Assert.False(hasHeld);
        fight.Play.For(lasts);
        Assert.False(holds);
        return hasHeld;
    }
}
