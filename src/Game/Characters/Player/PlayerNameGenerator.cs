using Engine.Loop;

namespace Talvik.Player;

/// <summary>Makes up playful player names, such as "xXHappyWolf07Xx".</summary>
public static class PlayerNameGenerator
{
    private const int FirstYear = 2001, YoungestAge = 13;

    private static readonly (string Prefix, string Suffix)[] Decorations = [("xX", "Xx"), ("-~:", ":~-")];
    private static readonly Func<string>[] SuffixGenerators =
    [
        static () => $"{GameRandom.Below(99):D2}",
        static () => $"{FirstYear + GameRandom.Below(Math.Max(1, DateTime.UtcNow.Year - YoungestAge - FirstYear)):D4}",
    ];
    private static readonly string[] Adjectives = ["Happy", "Sad", "Angry", "Strong", "Weak", "Powerful", "Night", "Day", "Light", "Dark"];
    private static readonly string[] Nouns = ["Wizard", "Knight", "Warrior", "Thief", "Cat", "Dog", "Wolf", "Lion", "Leo"];
    private static readonly (float Probability, Func<string, string> Step)[] Stages =
    [
        (1, static name => name + Any(Adjectives) + Any(Nouns)),
        (0.25f, static name => name + Any(SuffixGenerators)()),
        (0.25f, Decorate),
    ];

    public static string Generate() =>
        Stages.Aggregate("", static (name, stage) => stage.Probability >= GameRandom.Between(0, 1) ? stage.Step(name) : name);

    private static string Decorate(string name)
    {
        var (prefix, suffix) = Any(Decorations);
        return prefix + name + suffix;
    }

    private static T Any<T>(T[] choices) => choices[GameRandom.Below(choices.Length)];
}
