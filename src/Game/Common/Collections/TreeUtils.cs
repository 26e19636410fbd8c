namespace Talvik.Common.Collections;

public static class TreeUtils
{
    /// <summary>
    /// The way to the first node that succeeds, as the index of a child at each step down from the root. Empty when there is none;
    /// the root itself is not asked. Looks through all that is below a child before it goes on to the next.
    /// </summary>
    /// <param name="isValid">Whether a node may be entered at all.</param>
    public static IReadOnlyList<int> SearchPathInTree<TNode>(TNode root, Func<TNode, int> getNChildren, Func<TNode, int, TNode> getChild,
        Func<TNode, bool> success, out TNode? successNode, Func<TNode, bool>? isValid = null)
    {
        successNode = default;
        if (isValid?.Invoke(root) == false) return [];
        var path = new Stack<TreeExploreNode<TNode>>();
        path.Push(new(root, getNChildren(root), -1, 0));
        while (path.TryPop(out var at))
        {
            if (at.NextChildIndex >= at.ChildCount) continue;
            path.Push(at with { NextChildIndex = at.NextChildIndex + 1 });
            var child = getChild(at.Node, at.NextChildIndex);
            if (isValid?.Invoke(child) == false) continue;
            path.Push(new(child, getNChildren(child), at.NextChildIndex, 0));
            if (!success(child)) continue;
            successNode = child;
            return [.. path.Reverse().Skip(1).Select(static node => node.ChildIndex)];
        }
        return [];
    }

    /// <param name="ChildIndex">Its own place among its parent's children; -1 for the root.</param>
    /// <param name="NextChildIndex">The child that is to be explored next.</param>
    public readonly record struct TreeExploreNode<TNode>(TNode Node, int ChildCount, int ChildIndex, int NextChildIndex);
}
