using Talvik.Abilities;

namespace Fights.Players;

/// <summary>How quick and how careful somebody is who plays by hand.</summary>
/// <param name="BetweenLooks">Seconds.</param>
/// <param name="Reaction">Seconds from the first sign of a great blow to the answer, at least.</param>
/// <param name="Press">Seconds from one press to the next, at least: somebody has to look, and to find the card.</param>
/// <param name="Answers">The share of great blows that are answered at all.</param>
/// <param name="Keeps">The share of announced great blows for which the last card that answers them is kept.</param>
/// <param name="Attention">The share of looks at which nothing is forgotten.</param>
/// <param name="Dares">Waits with what stops a great blow until that pays more, and once in ten times for too long.</param>
/// <param name="OnlyObeys">Presses what has a word on it, heals whoever is hurt, and otherwise sits on ready cards.</param>
/// <param name="FollowsCards">Presses each card that asks for it, and no other.</param>
/// <param name="IsHasty">Presses whatever is ready, and keeps nothing for the next great blow.</param>
/// <param name="Prefers">What it always does where a foe leaves the choice. Left out, it chooses by what the squad needs.</param>
/// <param name="FirstLook">Seconds of a fight for which nothing is pressed.</param>
/// <param name="Muses">Seconds after a card in which only a great blow gets another one.</param>
public sealed record Skill(
    float BetweenLooks, float Reaction, float Press, float Answers, float Attention, float Keeps = 0,
    bool Dares = false, bool OnlyObeys = false, bool FollowsCards = false, bool IsHasty = false, BlowAnswer? Prefers = null,
    float FirstLook = 0.8f, float Muses = 0)
{
    public static readonly Skill Good =
        new(BetweenLooks: 0.25f, Reaction: 0.7f, Press: 0.7f, Answers: 0.92f, Attention: 1, Keeps: 0.8f, Dares: true) { Name = "good" };

    /// <summary>Somebody who has all the time in the world to think before each press, and misses nothing.</summary>
    public static readonly Skill Thorough = Good with { Name = "thorough", Reaction = 0.4f, Answers = 1, Keeps = 1 };

    /// <summary>Just as quick, but never chooses.</summary>
    public static readonly Skill Obedient = Good with { Name = "obedient", Dares = false, OnlyObeys = true };

    /// <summary>Just as quick, but never waits.</summary>
    public static readonly Skill Hasty = Good with { Name = "hasty", Keeps = 0, Dares = false, IsHasty = true };

    /// <summary>Somebody who has left the room. Heroes strike by themselves, and no card is pressed.</summary>
    public static readonly Skill Absent = new(BetweenLooks: 1, Reaction: 0, Press: 0, Answers: 0, Attention: 0) { Name = "absent" };

    /// <summary>Somebody in the evening, who enjoys the pictures too.</summary>
    public static readonly Skill Middling =
        new(BetweenLooks: 0.5f, Reaction: 1.1f, Press: 1.2f, Answers: 0.7f, Attention: 0.5f, Keeps: 0.5f) { Name = "middling" };

    /// <summary>
    /// Somebody new, who answers most signs and otherwise looks and reads: this is how strangers play in their first hours.
    /// </summary>
    public static readonly Skill Unhurried =
        Middling with { Name = "unhurried", Answers = 0.85f, Attention = 1, FirstLook = 2.5f, Muses = 3.5f };

    /// <summary>What reports call it.</summary>
    public string Name { get; private init; } = "";

    /// <param name="hand">None for auto-play.</param>
    public static string NameOf(Skill? hand) => hand?.Name ?? "auto-play";
}
