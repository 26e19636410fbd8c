/*
 * Replays journeys from saves with four skills of hand and reports how much time leaves players
 * with nothing to do or to decide. For each hand, Run gathers the rooms of the journeys and groups
 * them three ways: by number of heroes, by type of encounter, and by fight. Tell reports idle
 * stretches and the last foe's time alone, TellChances mana and choices, TellBreaths the time
 * between words well met. They read finished JourneyRoom records, so their order affects just the
 * printout.
 */
using Fights.Players;
using Talvik.Encounters;

namespace Fights.Balance;

/// <summary>
/// What players do between two great blows, with the squads that journeys bring: for how long no card can be pressed, for how long none is
/// worth more than a moment later, and for how long the last of several foes is beaten down.
/// </summary>
internal sealed class Calm : ITask
{
    private const int Shown = 15;

    /// <summary>
    /// Seconds; a stretch has to be longer than this to count, so one of exactly 3 does not.
    /// </summary>
    private const float Long = 3;

    public bool Run(int first, int count)
    {
        // The whole report rests on journeys, so without saves the run fails.
        if (Slope.FindSaves() is not { } saves) return false;
        foreach (var hand in new[] { Skill.Middling, Skill.Unhurried, Skill.Good, Skill.Hasty })
        {
            JourneyRoom[] rooms = [.. Slope.PlayAll(saves, first, count, hand).SelectMany(static run => run.Rooms)];
            foreach (var squad in rooms.GroupBy(static room => room.Heroes).OrderBy(static squad => squad.Key))
            {
                Tell($"{hand.Name}, {squad.Key} heroes", [.. squad]);
                TellChances([.. squad]);
            }
            foreach (var kind in rooms.GroupBy(static room => room.Type)) TellBreaths($"{hand.Name}, {kind.Key}", [.. kind]);
            // Fights met fewer than three times are left out, as their means would say little.
            var fights = rooms.Where(IsOrdinary).GroupBy(static room => room.Foes).Where(static fight => fight.Count() > 2);
            // Those whose last foe stood alone longest on average come first, and the list is cut
            // after Shown of them.
            foreach (var fight in fights.OrderByDescending(static fight => fight.Average(static room => room.Alone)).Take(Shown))
                Tell($"  {fight.Key["fights/".Length..]}", [.. fight]);
        }
        return true;
    }

    /// <summary>What the mana bar allows, and what there is to decide while no foe asks for anything.</summary>
    private static void TellChances(JourneyRoom[] rooms)
    {
        Chances[] all = [.. rooms.Select(static room => room.Chances)];
        // Sorted for the tenths and the middle to be read by position, which needs at least one
        // sample: of 50 samples, those at 5, 45 and 25.
        float[] mana = [.. all.SelectMany(static fight => fight.Mana).Order()];
        int[] plans = [.. all.SelectMany(static fight => fight.Plans)];
        // Spans of ten seconds: 600 s of fighting make 60, so 90 presses come to 1.5 in 10 s.
        double tens = rooms.Sum(static room => room.Seconds) / 10;
        int presses = all.Sum(static fight => fight.Answers + fight.OwnIdeas);
        // Math.Max keeps the shares at 0 % instead of dividing by zero when no word was asked or
        // no card pressed.
        Console.WriteLine($"  mana {mana[mana.Length / 10]:f0} to {mana[mana.Length * 9 / 10]:f0}, half of the time below {mana[mana.Length / 2]:f0}; "
            + $"too dry for {100.0 * all.Sum(static fight => fight.Dry) / Math.Max(1, all.Sum(static fight => fight.Asked)):f0} % of words; "
            + $"{presses / tens:f1} presses in 10 s, {100.0 * all.Sum(static fight => fight.OwnIdeas) / Math.Max(1, presses):f0} % of them unasked; "
            + $"meanwhile {plans.Average():f1} cards worth one, two or more in {100.0 * plans.Count(static cards => cards > 1) / plans.Length:f0} % of the time; "
            + $"in 10 s {all.Sum(static fight => fight.Finishes) / tens:f1} foes to fell and {all.Sum(static fight => fight.Bursts) / tens:f1} crowds to burst");
    }

    /// <summary>How much time and what for a word well met leaves to players.</summary>
    private static void TellBreaths(string title, JourneyRoom[] rooms)
    {
        Chances[] all = [.. rooms.Select(static room => room.Chances)];
        // The added 0 gives the positions below something to find when no breath was recorded; it
        // also counts as one more breath of no length.
        float[] breaths = [.. all.SelectMany(static fight => fight.Breaths).Append(0).Order()];
        int answers = all.Sum(static fight => fight.Answers), presses = answers + all.Sum(static fight => fight.OwnIdeas);
        Console.WriteLine($"{title,-44} {rooms.Length,3} fights of {rooms.Average(static room => room.Seconds):f0} s: "
            + $"{breaths[breaths.Length / 2]:f1} s from a word well met to the next, one in four within {breaths[breaths.Length / 4]:f1} s; "
            + $"{all.Average(static fight => fight.Asked):f1} words, {presses / (float)rooms.Length:f1} cards, {100.0 * answers / Math.Max(1, presses):f0} % of them "
            + $"answers, and {all.Average(static fight => fight.Burst):f1} bursts a fight");
    }

    private static bool IsOrdinary(JourneyRoom room) => room.Type is EncounterType.Combat or EncounterType.Treasure;

    private static void Tell(string title, JourneyRoom[] rooms)
    {
        float seconds = rooms.Sum(static room => room.Seconds);
        // Rooms whose last foe was not alone for any time are left out, so the figures tell how
        // long it lasts where it happens. If none remain, that part of the line is dropped.
        JourneyRoom[] ended = [.. rooms.Where(static room => room.Alone > 0 && IsOrdinary(room))];
        float[] alone = [.. ended.Select(static room => room.Alone).Order()];
        Console.WriteLine($"{title,-44} {rooms.Length,3} fights of {seconds / rooms.Length:f0} s: "
            + $"no card {Say(static room => room.Chances.Greys)}; "
            + $"no reason {Say(static room => room.Chances.Lulls)}; " + (alone.Length == 0 ? "" : $"last foe alone {alone[alone.Length / 2]:f0} s, "
                + $"one in ten {alone[alone.Length * 9 / 10]:f0} s, with {100 * ended.Average(static room => room.LeftAlone):f0} % left"));

        // Stretches are weighed against the time of all these fights together: 5, 1 and 4 s in 100
        // s give 10 % of the time, 9 % in long stretches, and 1.2 long ones a minute.
        string Say(Func<JourneyRoom, float[]> stretches)
        {
            float[] all = [.. rooms.SelectMany(stretches).Order()];
            return $"{100 * all.Sum() / seconds,2:f0} % of the time, "
                + $"{100 * all.Where(static stretch => stretch > Long).Sum() / seconds,2:f0} % in stretches over {Long} s, "
                + $"{60 * all.Count(static stretch => stretch > Long) / seconds:f1} a minute";
        }
    }
}
