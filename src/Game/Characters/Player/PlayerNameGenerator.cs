/*
 * Builds a name by passing an empty text through a row of stages, each of which is applied with
 * its own probability. The order matters: the words come first, then the suffix, and the
 * decoration goes around all of it.
 */
using Engine.Loop;

namespace Talvik.Player;

/// <summary>Makes up playful player names, such as "xXHappyWolf07Xx".</summary>
public static class PlayerNameGenerator
{
    private static readonly (string Prefix, string Suffix)[] Decorations = [("xX", "Xx"), ("-~:", ":~-")];

    /// <summary>Two digits, or the year of birth of somebody older than thirteen.</summary>
    private static readonly Func<string>[] SuffixGenerators =
        [static () => $"{GameRandom.Source.Next(99):00}", static () => $"{GameRandom.Source.Next(2001, DateTime.UtcNow.Year - 13)}"];

    private static readonly string[] Adjectives = ["Happy", "Sad", "Angry", "Strong", "Weak", "Powerful", "Night", "Day", "Light", "Dark"];
    private static readonly string[] Nouns = ["Wizard", "Knight", "Warrior", "Thief", "Cat", "Dog", "Wolf", "Lion", "Leo"];

    /// <summary>
    /// The first stage always runs, because NextDouble stays below 1, so no name is empty. The
    /// other two are drawn separately, each about one time in four, so about one name in sixteen
    /// gets both.
    /// </summary>
    private static readonly (double Probability, Func<string, string> Step)[] Stages =
    [
        (1, static name => name + Pick(Adjectives) + Pick(Nouns)),
        (0.25, static name => name + Pick(SuffixGenerators)()),
        (0.25, Decorate),
    ];

    /// <summary>
    /// Draws a new random number for each stage; a stage that is not drawn passes the name on as it
    /// is.
    /// </summary>
    public static string Generate() =>
        Stages.Aggregate("", static (name, stage) => stage.Probability >= GameRandom.Source.NextDouble() ? stage.Step(name) : name);

    private static string Decorate(string name)
    {
        var (prefix, suffix) = Pick(Decorations);
        return prefix + name + suffix;
    }

    private static T Pick<T>(T[] choices) => choices[GameRandom.Source.Next(choices.Length)];
}
