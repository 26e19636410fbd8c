/*
 * Checks a path search through a small tree of letters and a dictionary whose keys are arrays
 * compared by content.
 */
using Talvik.Common.Collections;

namespace Game.Tests.Common;

public class CollectionsTests
{
    private static readonly Dictionary<char, string> Family = new() { ['r'] = "ab", ['a'] = "xy", ['b'] = "zc" };

    /// <summary>
    /// The path holds child indexes: c is child 1 of b, which is child 1 of r. The root itself is
    /// never asked, so looking for r finds nothing. A closed node is skipped with all below it.
    /// </summary>
    [Theory]
    [InlineData('c', "", new[] { 1, 1 }, "axybzc")]
    [InlineData('c', "a", new[] { 1, 1 }, "bzc")]
    [InlineData('r', "", new int[0], "axybzc")]
    [InlineData('c', "r", new int[0], "")]
    public void A_tree_is_searched_branch_by_branch(char wanted, string closed, int[] path, string asked)
    {
        string seen = "";
        var found = TreeUtils.SearchPathInTree('r', node => Family.GetValueOrDefault(node, "").Length, (node, i) => Family[node][i], Is,
            out char node, node => !closed.Contains(node));
        Assert.Equal(path, found);
        // A failed search gives an empty path and the default character.
        Assert.Equal(path.Length > 0 ? wanted : default, node);
        Assert.Equal(asked, seen);

        bool Is(char node)
        {
            seen += node;
            return node == wanted;
        }
    }

    [Fact]
    public void Arrays_are_keys_by_what_they_hold()
    {
        var map = new Dictionary<int[], string>(ArrayEqualityComparer<int>.Create()) { [[1, 2]] = "found" };
        Assert.Equal("found", map[[1, 2]]);
        Assert.False(map.ContainsKey([1, 2, 3]));
    }
}
