/*
 * Plays the opening lessons and then the first realm with a newcomer who answers at a rate of 1,
 * noting for each room whether a great blow left a choice, and checks that one did before the mini
 * boss.
 */
using Lessons;
using Talvik.Abilities;
using Talvik.Encounters;
using Talvik.Fight;

namespace Game.Tests.Story;

/// <summary>The first run that players choose themselves.</summary>
public class FirstOwnRunTests
{
    /// <summary>With three heroes each word has one answer. Whoever only obeys would soon be bored.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Players_decide_something_before_the_first_boss_however_well_they_fight(int seed)
    {
        using var play = Play.Boot(seed, lessons: true);
        var (pupil, newcomer) = (new Pupil(play) { UsesCards = false }, new Newcomer(play, answers: 1, seed));
        PlayUntil(() => pupil.HasLearnt("nine-missing"));
        Curriculum.EnterFirstRealm(play);
        var (combat, rooms) = (play.Service<CombatService>(), play.Service<EncounterService>());
        Dictionary<EncounterConfig, bool> decisions = [];
        PlayUntil(() =>
        {
            if (rooms.CurrentEncounterValue is not { Event: not null } room) return false;
            if (room.Type == EncounterType.MiniBoss) return true;
            // A blow is wound up only for a while, so a room that was once marked true stays true
            // in later checks.
            decisions[room] = decisions.GetValueOrDefault(room)
                || GreatBlows.FindWoundUp(combat)
                    .Any(static blow => GreatBlows.CallOf(blow) == BlowAnswer.Either || GreatBlows.FindPartner(blow) != null);
            return false;
        });
        Assert.Contains(true, decisions.Values);

        // The newcomer acts at each check, so blows are answered while the pupil plays on;
        // pupil.PlayUntil by itself would leave the newcomer idle.
        void PlayUntil(Func<bool> happened) => pupil.PlayUntil(() =>
        {
            newcomer.Act();
            return happened();
        });
    }
}
