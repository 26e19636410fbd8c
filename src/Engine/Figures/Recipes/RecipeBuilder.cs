/*
 * Runs the lines of a recipe in order and gathers bones, solids, lamps and glows in one figure.
 * Build starts a new figure, then Run fills in each line's variables, checks it and passes it to
 * RunLine; use and generator lines lead back into Run with variables and a place of their own.
 * Order matters: a bone, or a ball with an id, must come before the lines that refer to it. Run
 * turns a RecipeException into an entry in Mistakes and goes on with the next line.
 */
using Engine.Content;
using Engine.Rendering;

namespace Engine.Figures.Recipes;

/// <summary>Builds a figure from a recipe, line by line. A mistake costs its line only.</summary>
public sealed class RecipeBuilder(RecipeBook book, float detail)
{
    /// <summary>
    /// Depth is checked before each use, the number of bones only once the figure is finished,
    /// which is returned all the same.
    /// </summary>
    private const int DeepestUse = 24, MostBones = 16;
    /// <summary>
    /// One sequence serves all builds of this builder, so a figure also depends on what was built
    /// before it.
    /// </summary>
    private readonly Random _random = new(7); // fixed, so that a room looks the same every time
    private readonly SolidMaker _maker = new(detail);
    private readonly Dictionary<string, Anchor> _anchors = [];
    private Figure _figure = new("");
    private PartWriter _writer = new(new Figure(""));
    /// <summary>
    /// How many uses are open at the moment. Run catches the RecipeException of a bad line, so Use
    /// still gets to count down.
    /// </summary>
    private int _depth;

    public HashSet<ContentProblem> Mistakes { get; } = [];
    /// <summary>Recipes that others used while building.</summary>
    public HashSet<string> Used { get; } = [];

    /// <summary>
    /// An unknown name throws to the caller here, as no line is running that could take the blame.
    /// </summary>
    public Figure Build(string name) => Build(book.Find(name));

    /// <summary>
    /// Anchors are cleared, since their bone numbers belong to the previous figure. Mistakes and
    /// Used keep growing from build to build.
    /// </summary>
    public Figure Build(Recipe recipe)
    {
        _figure = new Figure(recipe.Name);
        _writer = new PartWriter(_figure);
        _anchors.Clear();
        Run(recipe.Lines, new Variables(), Matrix4x4.Identity);
        if (_figure.Bones.Count > MostBones)
            Mistakes.Add(
                new ContentProblem(recipe.File, recipe.Line, $"{recipe.Name} has {_figure.Bones.Count} bones, {MostBones} at most"));
        return _figure;
    }

    private void Run(List<RecipeLine> lines, Variables variables, Matrix4x4 place)
    {
        var outer = new Stack<Matrix4x4>();
        foreach (var line in lines)
            try
            {
                var fields = new Fields(line, variables);
                // Checked before Wanted, so misspelt fields also show in lines that are switched
                // off.
                foreach (string name in Vocabulary.Unknown(fields)) Note(line, $"{fields.Kind} does not know '{name}'");
                if (!fields.Wanted) continue;
                if (fields.Kind == "push")
                {
                    outer.Push(place);
                    // The new place acts inside the old one. A push left out by if= needs its pop
                    // left out by the same condition.
                    place = Placement.Of(fields) * place;
                }
                else if (fields.Kind == "pop") place = outer.Count > 0 ? outer.Pop() : throw new RecipeException("pop without push");
                else RunLine(line, fields, variables, place);
            }
            catch (RecipeException e)
            {
                Note(line, e.Message);
            }
        if (outer.Count > 0) Note(lines[^1], "push without pop");
    }

    private void Note(RecipeLine line, string text) => Mistakes.Add(new ContentProblem(line.File, line.Number, text));

    private void RunLine(RecipeLine line, Fields f, Variables variables, Matrix4x4 place)
    {
        switch (f.Kind)
        {
            // A def gives way to a value from the use line, so it serves as a default; a set
            // overwrites.
            case "def": foreach (var (name, value) in f.Values) variables.SetIfMissing(name, value); break;
            case "set": foreach (var (name, value) in f.Values) variables.Set(name, value); break;
            case "info": foreach (var (name, value) in f.Values) _figure.Info[name] = value; break;
            case "use": Use(f, variables, place); break;
            case "bone": AddBone(f); break;
            case "light": AddLamp(f, place); break;
            case "glow": AddGlow(f, place); break;
            case var kind when Generators.Knows(kind): Generate(line, f, variables, place); break;
            default: AddSolid(f, place); break;
        }
    }

    /// <summary>
    /// Fields that do not place the copy become variables of the used recipe. Each repetition runs
    /// with a Variables of its own.
    /// </summary>
    private void Use(Fields f, Variables variables, Matrix4x4 place)
    {
        string name = f.Word("the name of a recipe");
        var recipe = book.Find(name);
        // A recipe that reaches itself again, directly or through others, is stopped here instead
        // of overflowing the stack.
        if (_depth == DeepestUse) throw new RecipeException($"'{name}' uses itself");
        Used.Add(name);
        var inner = new Variables(variables);
        foreach (var (key, value) in f.Values)
            if (!Vocabulary.PlacesUse(key)) inner.Set(key, value);
        for (int i = 0; i < f.Whole("rep", 1); i++)
        {
            var copy = Placement.OfUse(f, i, _random) * place;
            _depth++;
            Run(recipe.Lines, new Variables(inner), copy);
            _depth--;
        }
    }

    private void Generate(RecipeLine line, Fields f, Variables variables, Matrix4x4 place)
    {
        var written = new Generators(_random).Write(f);
        // Written lines carry the number of the line they came from, so a mistake in them points
        // at something the reader can find.
        Run([.. written.Select(text => new RecipeLine(line.File, line.Number, RecipeLine.Split(text)))], new Variables(variables), place);
    }

    /// <summary>A bone that exists already is moved: heroes may shift those of the shared body.</summary>
    private void AddBone(Fields f)
    {
        string name = f.Word("a name");
        int parent = f.Has("parent") ? FindBone(f.Text("parent")) : 0;
        // Rests are absolute: a parent at 0,1,0 and at=0,.5,0 give 0,1.5,0. Moving a bone later
        // leaves the rests of its children as they are.
        var rest = _figure.Bones[parent].Rest + f.Vector("at", default);
        int existing = _figure.FindBone(name);
        if (existing >= 0) _figure.Bones[existing] = _figure.Bones[existing] with { Rest = rest };
        else _figure.Bones.Add(new Bone(name, parent, rest));
    }

    /// <summary>
    /// Lamps belong to no bone, so only the place counts; a glow also adds the rest of its bone.
    /// </summary>
    private void AddLamp(Fields f, Matrix4x4 place) =>
        _figure.Lamps.Add(new Lamp(Vector3.Transform(f.Vector("at", default), place), Light(f), f.Number("r", 3), f.Number("fl", 0)));

    private void AddGlow(Fields f, Matrix4x4 place)
    {
        int bone = f.Words.Count > 0 ? FindBone(f.Words[0]) : 0;
        var at = Vector3.Transform(f.Vector("at", default), place) + _figure.Bones[bone].Rest;
        _figure.Glows.Add(new Glow(at, Light(f), f.Number("r", 1), bone, SpriteMasks.Find(f.Text("tex", "soft")), f.Number("a", 1)));
    }

    private Vector3 Light(Fields f) => book.Colour(f.Text("c", "#ffffff")) * f.Number("i", 1);

    private void AddSolid(Fields f, Matrix4x4 place)
    {
        if (!Vocabulary.IsSolid(f.Kind)) throw new RecipeException($"unknown kind '{f.Kind}'");
        // The bone must be the first word: in "ball mir" there is none, and bone 0 is taken.
        int bone = f.Words.Count > 0 && f.Words[0] is not ("mir" or "twin") ? FindBone(f.Words[0]) : 0;
        int secondBone = f.Has("to") ? FindBone(f.Text("to")) : bone;
        var solid = _maker.Make(f);
        // Shaped once before the loop, so all copies share the same deformation, while Paint draws
        // a new tint for each.
        Deformer.Apply(solid, f, _random);
        for (int i = 0; i < f.Whole("rep", 1); i++)
        {
            var (local, anchorBone) = Placement.OfCopy(f, i, _random, _anchors);
            // Kept without place, because a solid sitting on the ball is multiplied by place
            // itself further down. With rep the last copy keeps the id.
            if (f.Has("id")) _anchors[f.Text("id")] = new Anchor(SolidMaker.BallOf(f, 0.1f), local, bone);
            var part = new Part(f, bone, secondBone, anchorBone, Paint(f));
            _writer.Add(solid, part, local * place, mirrored: false);
            // mir flips the finished solid across the figure and swaps its bones for those of the
            // other side; twin flips before place is applied and keeps the bones.
            if (f.Words.Contains("mir"))
                _writer.Add(solid, part with { Bone = Opposite(bone), SecondBone = Opposite(secondBone) }, local * place, mirrored: true);
            else if (f.Words.Contains("twin")) _writer.Add(solid, part, local * Matrix4x4.CreateScale(-1, 1, 1) * place, mirrored: false);
        }
    }

    /// <summary>
    /// Both ends get the same change, so a gradient keeps its character. With cj=.1 a draw of -0.5
    /// gives the factor 0.95; hj then raises red as it lowers blue, or the reverse. Without cj, hj
    /// has no effect.
    /// </summary>
    private (Vector3 Low, Vector3 High) Paint(Fields f)
    {
        Vector3 low = book.Colour(f.Text("c", "#cccccc")), high = f.Has("c2") ? book.Colour(f.Text("c2")) : low;
        float brightness = f.Number("cj", 0);
        if (brightness <= 0) return (low, high);
        var change = new Vector3(1 + Placement.Signed(_random) * brightness);
        if (f.Has("hj"))
        {
            float shift = Placement.Signed(_random) * f.Number("hj", 0);
            change *= new Vector3(1 + shift, 1, 1 - shift);
        }
        return (low * change, high * change);
    }

    private int FindBone(string name)
    {
        int bone = _figure.FindBone(name);
        return bone >= 0 ? bone : throw new RecipeException($"there is no bone '{name}'");
    }

    /// <summary>
    /// A bone without a counterpart, such as one in the middle, stands for both sides.
    /// </summary>
    private int Opposite(int bone)
    {
        int other = _figure.FindBone(Bone.OtherSide(_figure.Bones[bone].Name));
        return other < 0 ? bone : other;
    }
}
