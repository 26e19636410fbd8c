/*
 * Checks how skill points are earned, spent and saved, and whether the real skill trees leave
 * players a choice. The first tests use a hero whose tree holds a base skill, one branch and a
 * supercharge modifier, with 4 points to spend through SkillTreeService. The last two boot the
 * game and examine the trees of its characters as data, without unlocking anything.
 */
using Talvik.Abilities;
using Talvik.Roster;
using Talvik.Saves;
using Talvik.SkillTree;
using Talvik.Stats;

namespace Game.Tests.Characters;

public sealed class SkillTreeTests : IDisposable
{
    private readonly Skirmish _game;
    /// <summary>
    /// Each node gets an Ability of its own, so the tests can tell by reference which nodes are in
    /// effect.
    /// </summary>
    private readonly SkillTreeNode _first = Node(1), _second = Node(2), _supercharge = Node(1), _extra = Node(1);
    private readonly CharacterConfig _hero;

    public SkillTreeTests()
    {
        _hero = new CharacterConfig
        {
            Id = "hero",
            StatsConfig = new StatsConfig
            {
                RankConfig = new CharacterRankConfig()
                .With("ranks", new List<CharacterRankDefinition> { new() { SkillPointsAwarded = 4 } })
            },
            SkillTree = new SkillTreeDefinition
            {
                BaseSkill = new() { SkillTreeNodes = [_supercharge] },
                Branches = [new() { SkillTreeNodes = [_first, _second] }],
                SuperchargeModifier = new() { SkillTreeNodes = [_extra] },
            },
        };
        _extra.AbilityModifiers = [new AbilityModifier()];
        _game = new Skirmish(_hero);
    }

    private SkillTreeService Trees => _game.Get<SkillTreeService>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_last_level_of_a_skill_counts_and_points_run_out()
    {
        Assert.Empty(Trees.GetAbilities(_hero));
        Assert.Equal((true, false), (Trees.CanReachNode(_hero, _first), Trees.CanReachNode(_hero, _second)));
        // First costs 1, its repetition nothing, supercharge 1 and second 2. That uses up all 4
        // points, so the last unlock has no effect.
        foreach (var node in (SkillTreeNode[])[_first, _first, _supercharge, _second, _extra]) Trees.UnlockNode(_hero, node);

        // Second stands in for first, because a skill yields the ability of its highest learnt
        // level. The branch comes before the base skill in the result.
        Assert.Equal([_second.Ability!, _supercharge.Ability!], Trees.GetAbilities(_hero));
        Assert.Empty(Trees.GetAbilityModifiers(_hero)); // the fifth point was never earned
        Assert.Equal((0, 4), (Trees.GetSkillPoints(_hero), Trees.GetSpentSkillPoints(_hero)));

        // The reset returns all 4 points, so the modifier refused before can now be bought for 1.
        Trees.ResetSkillTree(_hero);
        Trees.UnlockNode(_hero, _extra);
        Assert.Equal(_extra.AbilityModifiers, Trees.GetAbilityModifiers(_hero));
        Assert.Equal(3, Trees.GetSkillPoints(_hero));
    }

    [Fact]
    public void A_level_waits_for_those_before_it_and_for_the_points_that_it_asks_for()
    {
        // Supercharge now needs one point already spent in the tree. Both first attempts fail:
        // second lacks first, and nothing has been spent. Learning first meets both conditions,
        // and supercharge then goes through.
        _supercharge.SpentSkillPointsRequired = 1;
        Trees.UnlockNode(_hero, _second);
        Trees.UnlockNode(_hero, _supercharge);
        Assert.Empty(Trees.GetAbilities(_hero));

        Trees.UnlockNode(_hero, _first);
        Trees.UnlockNode(_hero, _supercharge);
        Assert.Equal([_first.Ability!, _supercharge.Ability!], Trees.GetAbilities(_hero));
    }

    [Theory]
    [InlineData(2, 0, 2)]
    [InlineData(3, 0, 0)] // too dear
    [InlineData(2, 3, 0)] // asks for more in the tree
    public void Points_count_as_usable_while_they_buy_something(int cost, int required, int usable)
    {
        Trees.UnlockNode(_hero, _first);
        Trees.UnlockNode(_hero, _extra);
        (_second.Cost, _second.SpentSkillPointsRequired) = (_supercharge.Cost, _supercharge.SpentSkillPointsRequired) = (cost, required);
        // Two points are spent and two left, and the two nodes still open share one price and one
        // requirement. A price of 3 exceeds what is left, and a requirement of 3 exceeds what is
        // spent, so in either case no point is usable.
        Assert.Equal((2, usable), (Trees.GetSkillPoints(_hero), Trees.GetUsableSkillPoints(_hero)));
    }

    [Fact]
    public void What_was_learnt_is_still_known_after_a_restart_though_the_tree_has_grown()
    {
        Trees.UnlockNode(_hero, _first);
        Trees.UnlockNode(_hero, _supercharge);
        var saved = new SaveData();
        Trees.GetSaveData(saved);
        // The tree gains a branch after saving, so loading meets more skills than were saved and
        // must still give the learnt levels to the right ones.
        _hero.SkillTree!.Branches.Add(new() { SkillTreeNodes = [Node(1)] });

        Trees.LoadSaveData(null);
        Assert.Empty(Trees.GetAbilities(_hero));
        Trees.LoadSaveData(saved);
        Assert.Equal([_first.Ability!, _supercharge.Ability!], Trees.GetAbilities(_hero));
        Assert.Equal(2, Trees.GetSkillPoints(_hero));
    }

    [Fact]
    public void From_the_second_point_on_every_hero_has_a_choice()
    {
        using var play = Play.Boot();
        Assert.All(play.Service<CharacterService>().AllCharacters, static hero =>
        {
            var tree = hero.SkillTree!;
            // The four zeros are the levels learnt per skill, in the order of this list; a tree
            // with more than four skills would run past their end.
            Explore([tree.BaseSkill, .. tree.Branches, tree.SuperchargeModifier], learnt: [0, 0, 0, 0], []);
        });

        // Follows every order in which skills can be learnt.
        static void Explore(SkillTreeBranch[] skills, int[] learnt, HashSet<string> seen)
        {
            // Different orders lead to the same levels, such as "1 0 1 0"; visiting each
            // combination once keeps the search small and makes it end.
            if (!seen.Add(string.Join(' ', learnt))) return;
            int spent = skills.Zip(learnt).Sum(static skill => skill.First.SkillTreeNodes.Take(skill.Second).Sum(static node => node.Cost));
            var unfinished = Enumerable.Range(0, skills.Length).Where(i => learnt[i] < skills[i].SkillTreeNodes.Count).ToList();
            var open = unfinished.FindAll(i => skills[i].SkillTreeNodes[learnt[i]].SpentSkillPointsRequired <= spent);
            // With nothing spent, one open skill is enough. After that at least two must be open,
            // or one if a single skill is unfinished. The points a hero can really earn do not
            // limit the search.
            Assert.InRange(open.Count, spent == 0 ? 1 : Math.Min(2, unfinished.Count), skills.Length);
            foreach (int skill in open) Explore(skills, [.. learnt.Select((levels, i) => i == skill ? levels + 1 : levels)], seen);
        }
    }

    [Fact]
    public void At_the_highest_rank_any_two_skills_can_be_finished_and_no_third()
    {
        using var play = Play.Boot();
        Assert.All(play.Service<CharacterService>().AllCharacters, static hero =>
        {
            var ranks = hero.StatsConfig!.RankConfig!;
            // Ranks count from 0, hence the + 1 to include the highest.
            int points = Enumerable.Range(0, ranks.GetMaxRank() + 1).Sum(rank => ranks.GetRank(rank)!.SkillPointsAwarded);
            SkillTreeBranch[] skills = [hero.SkillTree!.BaseSkill, .. hero.SkillTree.Branches, hero.SkillTree.SuperchargeModifier];
            int[] prices = [.. skills.Select(static skill => skill.SkillTreeNodes.Sum(static node => node.Cost)).Order()];
            // The points must cover the two dearest skills but fall short of the three cheapest.
            // With prices 5, 5, 6 and 6, for example, 12 to 15 points would pass.
            Assert.InRange(points, prices[^1] + prices[^2], prices[0] + prices[1] + prices[2] - 1);
        });
    }

    private static SkillTreeNode Node(int cost) => new() { Cost = cost, Ability = new Ability() };
}
