/*
 * Finds how a figure moves by its name alone, and ties those moves to the skeleton of a packed
 * figure. Bind builds on Find, so figures of one name share one FigureMoves. Both make their entry
 * at the first request and return that same object afterwards.
 */
using Engine.Figures.Recipes;

namespace Engine.Figures.Motion;

/// <summary>Knows how every figure moves.</summary>
public sealed class MoveBook(RecipeBook book)
{
    private readonly PoseBook _poses = new(book);
    private readonly StateBook _states = new(book);
    private readonly Dictionary<string, FigureMoves> _moves = [];
    /// <summary>
    /// Keyed by the object itself, so a second packed figure of the same name gets a skeleton from
    /// its own bones.
    /// </summary>
    private readonly Dictionary<PackedFigure, BoundMoves> _bound = new(ReferenceEqualityComparer.Instance);

    public FigureMoves Find(string figure)
    {
        if (_moves.TryGetValue(figure, out var known)) return known;
        return _moves[figure] = new FigureMoves(OwnName(figure), _poses, _states);
    }

    public BoundMoves Bind(PackedFigure figure)
    {
        if (_bound.TryGetValue(figure, out var known)) return known;
        return _bound[figure] = new BoundMoves(Find(figure.Name), new Skeleton(figure.Bones));
    }

    /// <summary>What the figure's own clips begin with: `info clips=`, or its name behind the dot.</summary>
    private string OwnName(string figure)
    {
        const string Clips = "clips=";
        var lines = book.Recipes.TryGetValue(figure, out var recipe) ? recipe.Lines : [];
        string? told = lines.Where(line => line.Words[0] == "info").SelectMany(line => line.Words)
            .FirstOrDefault(word => word.StartsWith(Clips));
        // Without a "clips=" word, "beast.wolf" gives "wolf"; a name without a dot stays whole,
        // since LastIndexOf gives -1 and the cut begins at 0.
        return told?[Clips.Length..] ?? figure[(figure.LastIndexOf('.') + 1)..];
    }
}
