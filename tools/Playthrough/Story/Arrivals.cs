/*
 * Tells what a player has gained between two calls of Collect. Heroes, summons, potions and realms
 * are read from the game's services each time, while skills are gathered by the subscription in
 * Watch as they are learnt. Both lists live here and so outlast a restart, but the subscription
 * has to be made anew; a second one within the same start would note each skill twice.
 */
using R3;
using Talvik.Potions;
using Talvik.Roster;
using Talvik.SkillTree;
using Talvik.Summons;
using Talvik.Worlds;

namespace Playthrough;

/// <summary>Notes whoever and whatever has come that a player can play with.</summary>
internal sealed class Arrivals(Sitting game)
{
    /// <summary>
    /// Owned sets these marks and IsGreat reads them, so all three have to change together.
    /// </summary>
    public const string Legend = "HEROES (whose tokens have begun), skills, *summons, +potions, =realms";

    /// <summary>
    /// Add returns false for what is already in here, which is how Collect drops old arrivals. The
    /// first call returns all that is owned by then.
    /// </summary>
    private readonly HashSet<string> _known = [];
    private readonly List<string> _skills = [];

    /// <summary>Whether it is more than a skill.</summary>
    public static bool IsGreat(string arrival) => arrival[0] is '*' or '+' or '=' || arrival.All(char.IsUpper);

    /// <summary>Has to be called after each start of the game.</summary>
    public void Watch() => game.Service<SkillTreeService>().ObserveNodeUnlocked().Subscribe(learnt =>
    {
        // A node without a named ability goes by its last modifier, and then needs at least one.
        string skill = $"{learnt.Character.Name}'s {learnt.Node.Ability?.Name ?? learnt.Node.AbilityModifiers[^1].Name}";
        // A skill learnt again gets a number, as in "skill 2". Without it, the repeat would equal
        // the first entry and Collect would drop it.
        int level = _skills.Count(known => known.StartsWith(skill, StringComparison.Ordinal)) + 1;
        _skills.Add(level == 1 ? skill : $"{skill} {level}");
    });

    /// <returns>What has come since the last time, in words.</returns>
    public List<string> Collect() => [.. Owned().Where(_known.Add), .. OnTheWay()];

    private IEnumerable<string> Owned() =>
    [
        .. game.Service<CharacterService>().UnlockedCharacters.Select(static hero => hero.Name.ToUpperInvariant()),
        .. game.Service<SummonService>().AllSummonStates.Where(static summon => summon.Value.Unlocked).Select(static summon => $"*{summon.Key.Name}"),
        .. game.Service<PotionRecipeDatabase>().GetAllContents().Where(game.Service<PotionCraftingService>().IsRecipeUnlocked)
            .Select(static recipe => $"+{recipe.Name}"),
        .. game.Service<WorldDefinitionDatabase>().GetAllContents().Where(world => !game.Service<WorldService>().GetWorldState(world).Locked)
            .Select(static world => $"={world.Name}"),
        .. _skills,
    ];

    /// <summary>
    /// Does not pass through _known, so a hero is told in each Collect from the first token until
    /// unlocked, with 3 of 10 tokens as "3/10".
    /// </summary>
    private IEnumerable<string> OnTheWay()
    {
        string[] begun = [.. game.Service<CharacterService>().AllStates.Where(static hero => hero.Value is { Unlocked: false, Tokens: > 0 })
            .Select(static hero => $"{hero.Key.Name} {hero.Value.Tokens}/{hero.Key.StatsConfig?.RankConfig?.GetRank(0)?.TokenCost}")];
        return begun.Length == 0 ? [] : [$"({string.Join(", ", begun)})"];
    }
}
