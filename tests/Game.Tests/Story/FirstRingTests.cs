using Engine.Loop;
using Fights;
using Lessons;
using R3;
using Talvik.Abilities;
using Talvik.Common.Data;
using Talvik.Fight;
using Talvik.Stats;

namespace Game.Tests.Story;

/// <summary>The lesson about the best moment of a fight, as players meet it.</summary>
public class FirstRingTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_very_first_ring_stands_still_until_the_player_has_read_how_to_stop_it_and_then_it_is_stopped_and_cheered(bool byKey)
    {
        using var play = Play.Boot(lessons: true);
        var pupil = new Pupil(play) { UsesCards = false }; // one of them could stop the ring by chance
        Ability? ring = null;
        pupil.PlayUntil(() => (ring = GreatBlows.FindWoundUp(play.Service<CombatService>()).FirstOrDefault()) != null);
        pupil.PlayUntil(() => GameTime.Scale == 0, seconds: 1);
        float left = ring!.RemainingCharge;
        play.For(3);
        Assert.Equal((0, left), (GameTime.Scale, ring.RemainingCharge));
        pupil.PlayUntil(() => play.Lessons().FingerPointer != null, seconds: 5);
        Assert.True(left - ring.RemainingCharge < 0.5f);

        if (byKey) play.Press("<Keyboard>/1");
        else play.TapFinger();
        play.Until(() => ring.WasCalledOff, seconds: 2);
        play.For(0.2f);
        Assert.Contains("Stopped!", play.Ui.Texts());
    }

    [Fact]
    public void While_a_card_is_spoken_of_it_already_says_its_word()
    {
        using var play = Play.Boot(lessons: true);
        var pupil = new Pupil(play) { UsesCards = false };
        foreach (var (line, word) in new[] { ("See the red ring", "Stop!"), ("says \"Hit hard!\"", "Hit hard!") })
        {
            pupil.PlayUntil(() => play.Ui.Texts().Any(text => text.Contains(line, StringComparison.Ordinal)));
            play.For(0.5f);
            Assert.Contains(word, play.Ui.Texts());
        }
    }

    [Fact]
    public void The_next_ring_waits_for_the_door_that_stops_it_however_late_the_first_was_stopped()
    {
        using var play = Play.Boot(lessons: true);
        var pupil = new Pupil(play) { UsesCards = false };
        bool IsRingThere() => GreatBlows.IsAnyWoundUp(play.Service<CombatService>());
        pupil.PlayUntil(() => play.Ui.Texts().Contains("Stopped!"));
        pupil.PlayUntil(() => !IsRingThere() && play.Lessons().FingerPointer == null && GameTime.Scale > 0);
        var door = play.Party().Members[0].AbilitySet.ActionList[1];
        play.For(1);
        door.ChargeModule.StartCharging();
        pupil.PlayUntil(IsRingThere, seconds: 40);
        Assert.True(door.CanCast(target: null));
    }

    /// <summary>
    /// Whoever meant to press before anybody spoke has learnt nothing yet, so that press does nothing. Whoever has begun to read can go on, and what asked
    /// for the press gives way to why.
    /// </summary>
    [Fact]
    public void A_card_that_is_pressed_while_a_lesson_speaks_of_it_is_cast_once_the_line_was_seen_and_not_asked_for_again()
    {
        using var play = Play.Boot(lessons: true);
        var pupil = new Pupil(play) { UsesCards = false };
        bool IsRead(string line) => play.Ui.Texts().Any(text => text.Contains(line, StringComparison.Ordinal));
        foreach (var (line, hero, reason) in new[] { ("Tea first", 3, ""), ("See the red ring", 1, "like Bruna's door"), ("Stopped! And", 2, "Well stopped!") })
        {
            pupil.PlayUntil(() => IsRead(line));
            int casts = 0;
            using var _ = play.Party().Members[hero - 1].AbilitySet.AbilityCastSuccess
                .Subscribe(cast => casts += cast.Type == AbilityType.BasicAttack ? 0 : 1);
            play.Press($"<Keyboard>/{hero}");
            play.For(1.5f);
            Assert.Equal((0, 0), (casts, GameTime.Scale));
            Assert.True(IsRead(line));
            play.Press($"<Keyboard>/{hero}");
            play.For(1);
            Assert.Equal(1, casts);
            Assert.Equal(reason.Length == 0, IsRead(line));
            Assert.True(IsRead(reason));
            Assert.Null(play.Lessons().FingerPointer);
            Assert.Equal(1, GameTime.Scale);
        }
        play.For(8);
        Assert.False(IsRead("Stopped! And"));
    }

    [Fact]
    public void Whoever_stops_the_first_ring_by_chance_is_taught_with_the_next_one()
    {
        using var play = Play.Boot(seed: 2, lessons: true);
        var pupil = new Pupil(play);
        List<Ability> Rings() => [.. GreatBlows.FindWoundUp(play.Service<CombatService>())];
        pupil.PlayUntil(() => Rings().Count > 0);
        play.For(0.3f);
        SlamTheDoor(play);
        play.Until(() => Rings().Count == 0, seconds: 1);

        play.Until(() => GameTime.Scale == 0, seconds: 8);
        Assert.True(Assert.Single(Rings()).RemainingCharge > 1);
        Assert.DoesNotContain("Stopped!", play.Ui.Texts());
    }

    [Fact]
    public void Healing_is_taught_when_somebody_needs_it_also_if_the_blow_that_hurts_is_stopped_at_first()
    {
        using var play = Play.Boot(lessons: true);
        var pupil = new Pupil(play) { UsesCards = false }; // whoever serves tea before it is spoken of knows already
        foreach (var (words, lesson, hurt) in ((string, string, int)[])[("Tea first", "lesson", 1), ("Drink the red bottle", "lesson-for-all", 3)])
        {
            var blow = play.Asset<Ability>($"abilities/moments/{lesson}").Guid;
            pupil.PlayUntil(() => play.Foes().Any(foe => IsCasting(foe, blow)));
            SlamTheDoor(play);
            pupil.PlayUntil(() => play.Ui.Texts().Any(text => text.Contains(words, StringComparison.Ordinal)), seconds: 30);
            var squad = play.Party().Members;
            var worst = squad.MinBy(static hero => hero.Stats.HealthShare)!.Stats;
            float before = worst.HealthShare;
            Assert.InRange(before, 0.35f, 0.9f);
            Assert.True(squad.Count(static hero => hero.Stats.HealthShare < 0.92f) >= hurt);
            pupil.PlayUntil(() => worst.HealthShare > before + 0.1f, seconds: 10);
        }

        static bool IsCasting(BaseStats foe, SerializableGuid wanted) =>
            foe.Set().Abilities.Any(blow => blow.State.Phase == AbilityPhase.Casting && blow.Guid == wanted);
    }

    [Fact]
    public void Before_that_the_chair_hurts_once_and_drops_no_ring_however_dizzy_it_gets()
    {
        using var game = new FightGame(Play.Content);
        var fight = new Fight(game, new Lineup(["bruna", "odell"], ["creaky-chair/stiff"], [], Power: 200), seed: 1);
        foreach (var hero in fight.Heroes) hero.Stats.Disarm();
        var (chair, bruna) = (fight.Foes[0], fight.Heroes[0].Stats);
        var lesson = chair.Set().AddAbility(game.Asset<Ability>("abilities/moments/lesson"));
        lesson.Recharge();
        chair.Set().TryAbility(lesson, lesson.TargetModule.CheckForTarget());
        game.Until(() => bruna.HealthShare < 0.88f, seconds: 2);
        for (int second = 0; second < 30; second++)
        {
            bruna.SetHealth(bruna.GetMaxHealth());
            if (second % 8 == 7) chair.ModifyStats(Stat.Stun, 1, isMultiplier: false, modifyBase: false, duration: 1);
            game.For(1);
            Assert.Empty(GreatBlows.FindWoundUp(game.Service<CombatService>()));
            Assert.True(bruna.HealthShare > 0.7f);
        }
    }

    /// <summary>Bruna's card makes its target dizzy.</summary>
    private static void SlamTheDoor(Play play)
    {
        play.Party().ModifyMana(play.Party().MaxManaValue);
        play.Hero("Bruna").AbilitySet.ActionList[1].Recharge();
        play.Press("<Keyboard>/1");
    }
}
