/*
 * Builds a state graph from each recipe whose name begins with "states." and hands the graphs out
 * by the rest of that name. Read collects parameters, states and transitions line by line and
 * makes the graph from them at the end. A line that fails is noted in Mistakes and skipped; a
 * graph that its constructor refuses is noted too and left out. Find then falls back on the shared
 * graph, and throws if that is missing as well.
 */
using Engine.Animation;
using Engine.Content;
using Engine.Figures.Recipes;

namespace Engine.Figures.Motion;

/// <summary>The state graphs of a recipe book: one that all figures share, and those of props that do something of their own.</summary>
public sealed class StateBook
{
    private const string Prefix = "states.", Shared = "all";

    private readonly Dictionary<string, StateGraph> _graphs = [];
    private readonly List<ContentProblem> _mistakes = [];

    public StateBook(RecipeBook book)
    {
        foreach (var recipe in book.Recipes.Values)
            if (recipe.Name.StartsWith(Prefix) && Read(recipe) is { } graph) _graphs[recipe.Name[Prefix.Length..]] = graph;
    }

    public IReadOnlyCollection<ContentProblem> Mistakes => _mistakes;

    /// <summary>The names of the states and parameters of all graphs.</summary>
    public IEnumerable<string> Names => _graphs.Values.SelectMany(static graph =>
        graph.States.Select(static state => state.Name).Concat(graph.Parameters.Select(static parameter => parameter.Name)));

    /// <summary>The figure's own graph; if there is none, the one that all share.</summary>
    public StateGraph Find(string own) =>
        _graphs.GetValueOrDefault(own) ?? _graphs.GetValueOrDefault(Shared) ?? throw new RecipeException($"there is no [{Prefix}{Shared}]");

    private StateGraph? Read(Recipe recipe)
    {
        var parameters = new List<StateParameter>();
        var states = new List<AnimationState>();
        var transitions = new List<StateTransition>();
        foreach (var line in recipe.Lines)
            try
            {
                var f = new Fields(line, new Variables());
                foreach (string name in Vocabulary.Unknown(f)) throw new RecipeException($"{f.Kind} does not know '{name}'");
                // Tried before "state" and "go", so a ParameterKind member with one of those names
                // would take over its lines. Each word on a parameter line declares one parameter
                // of that kind.
                if (Enum.TryParse(f.Kind, ignoreCase: true, out ParameterKind kind))
                    parameters.AddRange(f.Words.Select(name => new StateParameter(name, kind)));
                else if (f.Kind == "state") states.Add(State(f));
                else if (f.Kind == "go")
                    transitions.Add(
                        new StateTransition(List(f, "from"), f.Word("the name of a state"), [.. List(f, "if").Select(Condition)]));
                else throw new RecipeException($"unknown kind '{f.Kind}'");
            }
            catch (RecipeException e)
            {
                _mistakes.Add(new ContentProblem(line.File, line.Number, e.Message));
            }
        // Only now are all the lines read, so a transition may stand above the states it names.
        // What the constructor refuses belongs to no single line and is noted at the recipe's own.
        try
        {
            return new StateGraph([.. parameters], [.. states], [.. transitions]);
        }
        catch (ArgumentException e)
        {
            _mistakes.Add(new ContentProblem(recipe.File, recipe.Line, e.Message));
            return null;
        }
    }

    private static AnimationState State(Fields f)
    {
        // Expects a name and a number: "run:0.5" gives ("run", 0.5). Any count of pieces other
        // than two, as when the field is absent, leaves Continues null.
        string[] continues = f.Text("after", "").Split(':');
        return new AnimationState(f.Word("a name"), f.Text("clip"))
        {
            Tag = f.Text("tag", ""),
            Next = f.Has("then") ? f.Text("then") : null,
            Continues = continues.Length == 2 ? (continues[0], Numbers.Parse(continues[1])) : null,
            Walk = f.Has("walk") ? f.Text("walk") : null,
            Hurry = f.Number("hurry", 34),
            Push = f.Number("push", 0),
            LooksAbout = f.Has("looks"),
        };
    }

    /// <summary>
    /// A field that is absent gives an empty list, so a "go" line may leave out "from" or "if".
    /// </summary>
    private static string[] List(Fields f, string name) => f.Has(name) ? f.Text(name).Split(',') : [];

    /// <summary>Stunned, !Stunned, HitAnimation:2, Speed>.1 or Speed&lt;.1</summary>
    private static StateCondition Condition(string text)
    {
        // The first sign splits the text: in HitAnimation:2 it stands at 12, so the name is the 12
        // letters before it and the number starts at 13.
        int sign = text.IndexOfAny([':', '<', '>']);
        // A bare name is compared with 1, and so is one behind an exclamation mark, but with
        // IsNot.
        if (sign < 0)
            return text[0] == '!' ? new StateCondition(text[1..], ConditionKind.IsNot, 1) : new StateCondition(text, ConditionKind.Is, 1);
        // IndexOfAny found one of three signs, so the last case can only be '<'.
        var comparison = text[sign] switch { ':' => ConditionKind.Is, '>' => ConditionKind.Above, _ => ConditionKind.Below };
        return new StateCondition(text[..sign], comparison, Numbers.Parse(text.AsSpan(sign + 1)));
    }
}
