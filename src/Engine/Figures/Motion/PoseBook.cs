/*
 * Reads the poses and clips of a recipe book on construction and answers lookups by name from then
 * on. Poses may build on one another, so Pose resolves them recursively and keeps what it has
 * built; the keys of a clip fetch their poses the same way. A line that fails with a
 * RecipeException is noted in Mistakes and skipped, and reading goes on with the next. Pose can
 * still add to its store later, when a new combination of names is asked for.
 */
using Engine.Content;
using Engine.Figures.Recipes;

namespace Engine.Figures.Motion;

/// <summary>All poses and clips of a recipe book, read once.</summary>
public sealed class PoseBook
{
    private const string PosePrefix = "pose.", ClipPrefix = "clip.";
    private const int DeepestPose = 12;

    private readonly RecipeBook _book;
    private readonly Dictionary<string, Pose> _poses = [];
    private readonly Dictionary<string, Clip> _clips = [];
    private readonly HashSet<ContentProblem> _mistakes = [];

    public PoseBook(RecipeBook book)
    {
        _book = book;
        // The order of the recipes does not matter: a pose that another one needs is built on
        // demand, and found in the store when its own turn comes.
        foreach (var recipe in book.Recipes.Values)
            if (recipe.Name.StartsWith(PosePrefix)) Pose(recipe.Name[PosePrefix.Length..]);
            else if (recipe.Name.StartsWith(ClipPrefix) && ReadClip(recipe) is { } clip) _clips[clip.Name] = clip;
    }

    public IReadOnlyCollection<ContentProblem> Mistakes => _mistakes;

    /// <summary>The figure's own clip of this name; if there is none, the one that all share.</summary>
    public Clip? Clip(string own, string name) => _clips.GetValueOrDefault($"{own}.{name}") ?? _clips.GetValueOrDefault(name);

    public bool HasPose(string name) => _book.Recipes.ContainsKey(PosePrefix + name);

    /// <summary>Several names joined by + are laid over each other: idle+hold.marlo</summary>
    public Pose Pose(string names) => Pose(names, 0);

    private Pose Pose(string names, int depth)
    {
        if (_poses.TryGetValue(names, out var known)) return known;
        // Stops poses that refer to each other in a circle. The exception is caught by the Try
        // around the "from" or "mirror" line that asked for the pose, so only that innermost line
        // is lost.
        if (depth == DeepestPose) throw new RecipeException($"the pose '{names}' builds on itself");
        var pose = new Pose();
        // Later names win: in idle+hold.marlo a bone that both set ends as hold.marlo has it.
        foreach (string name in names.Split('+')) Lay(pose, _book.Find(PosePrefix + name), depth);
        return _poses[names] = pose;
    }

    private void Lay(Pose pose, Recipe recipe, int depth)
    {
        foreach (var line in recipe.Lines)
            Try(line, words =>
            {
                if (words.Length < 2) throw new RecipeException($"'{words[0]}' needs numbers");
                // Lines work in order and overwrite bones set before, so "from" and "mirror"
                // belong above the lines that are to change what they bring.
                if (words[0] == "from") pose.Lay(Pose(words[1], depth + 1));
                else if (words[0] == "mirror") pose.LayMirrored(Pose(words[1], depth + 1));
                else pose[words[0]] = BoneOf(Numbers.ParseList(words[1]));
            });
    }

    private static BonePose BoneOf(float[] n)
    {
        // Numbers left out at the end mean rest: 0 for the first six, 1 for the last three. A list
        // of just 0 and 0.1 gives (0, 0.1, 0), (0, 0, 0) and (1, 1, 1).
        float At(int i, float rest) => i < n.Length ? n[i] : rest;
        return new BonePose(new(At(0, 0), At(1, 0), At(2, 0)), new(At(3, 0), At(4, 0), At(5, 0)), new(At(6, 1), At(7, 1), At(8, 1)));
    }

    private Clip? ReadClip(Recipe recipe)
    {
        var keys = new List<ClipKey>();
        float loop = 0, hold = 0;
        foreach (var line in recipe.Lines)
            Try(line, words =>
            {
                if (words[0] == "loop" && words.Length == 2) loop = Numbers.Parse(words[1]);
                else if (words[0] == "hold" && words.Length == 2) hold = Numbers.Parse(words[1]);
                else keys.Add(ReadKey(words, keys));
            });
        // The count is tested first because keys[^1] needs a key. A loop must end after the last
        // key: with that key at 1.2, a loop of 1.2 is refused and 1.3 is taken. Zero means that
        // the clip does not loop, and its length is then the time of the last key.
        if (keys.Count == 0 || loop > 0 && loop <= keys[^1].Time)
        {
            _mistakes.Add(new ContentProblem(recipe.File, recipe.Line,
                keys.Count == 0 ? "a clip needs poses" : "the loop ends before its last pose"));
            return null;
        }
        return new Clip(recipe.Name[ClipPrefix.Length..], [.. keys], loop > 0 ? loop : keys[^1].Time, loop > 0, hold);
    }

    private ClipKey ReadKey(string[] words, List<ClipKey> before)
    {
        if (words.Length is < 3 or > 4) throw new RecipeException("a key is: time pose easing [event]");
        float time = Numbers.Parse(words[0]);
        // Compares with the last key that was accepted; a line that failed is not in the list.
        if (before.Count > 0 && time <= before[^1].Time) throw new RecipeException("times must rise");
        if (!Enum.TryParse(words[2], ignoreCase: true, out Easing easing))
            throw new RecipeException($"'{words[2]}' is none of smooth, in, out, snap");
        return new ClipKey(time, Pose(words[1]), easing, words.Length > 3 ? string.Intern(words[3]) : null);
    }

    /// <summary>
    /// Catches RecipeException only; any other exception leaves the constructor and ends the
    /// reading.
    /// </summary>
    private void Try(RecipeLine line, Action<string[]> read)
    {
        try
        {
            read(line.Words);
        }
        catch (RecipeException e)
        {
            _mistakes.Add(new ContentProblem(line.File, line.Number, e.Message));
        }
    }
}
