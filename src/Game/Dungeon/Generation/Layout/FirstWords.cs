using Talvik.Abilities;
using Talvik.Encounters;

namespace Talvik.Generation;

/// <summary>
/// Decides with which great blow each fight of a run begins, on side paths too: players who know the answer before they have looked stop
/// looking.
/// </summary>
internal static class FirstWords
{
    /// <summary>
    /// How bad it is if neighbours begin with the same foe or ask for the same, and if a foe begins more than <see cref="Enough"/> fights
    /// of a run.
    /// </summary>
    private const int SameFoe = 32, SameAnswer = 8, TooOften = 32;

    private const int Enough = 2;

    /// <summary>Each choice changes what is best for its neighbours, so all are made so many times.</summary>
    private const int Rounds = 4;

    /// <param name="rooms">All rooms of a run.</param>
    public static void Choose(IEnumerable<EncounterConfig> rooms)
    {
        var fights = rooms.Where(static room => room.Event != null)
            .Select(static room => (Room: room, Choices: room.PossibleFirstWords())).ToList();
        var neighbours = fights.SelectMany(static fight => FightsBehind(fight.Room).Select(next => (fight.Room, Next: next)))
            .SelectMany(static pair => new[] { pair, (Room: pair.Next, Next: pair.Room) })
            .ToLookup(static pair => pair.Room, static pair => pair.Next);
        foreach (var (room, choices) in Enumerable.Repeat(fights, Rounds).SelectMany(static all => all))
            room.FirstWord = choices.MinBy(word => Judge(room, word));

        int Judge(EncounterConfig room, FirstWord word)
        {
            var others = fights.Where(other => other.Room != room).Select(static other => other.Room.FirstWord)
                .OfType<FirstWord>().ToList();
            int same = others.Count(other => other.Foe == word.Foe);
            return neighbours[room].Sum(next =>
                    next.FirstWord?.Foe == word.Foe ? SameFoe : next.FirstWord?.Answer == word.Answer ? SameAnswer : 0)
                + (same >= Enough ? TooOften : same) + others.Count(other => other.Answer == word.Answer);
        }
    }

    /// <summary>Those that a squad can come to next, also after a rest.</summary>
    private static IEnumerable<EncounterConfig> FightsBehind(EncounterConfig room) =>
        room.Transitions.SelectMany(static next => next.Event == null ? FightsBehind(next) : [next]).Distinct();
}
