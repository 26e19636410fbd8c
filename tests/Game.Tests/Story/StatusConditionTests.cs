using R3;
using Talvik.Conditions;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Game.Tests.Story;

public class StatusConditionTests
{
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
    private static bool Watch(QuietFight fight, HeroStatusCondition condition, Func<BaseStats> join, float lasts)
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
