namespace Engine.Figures.Recipes;

/// <summary>Which fields every kind of line knows. A field that is none of them is a typing mistake.</summary>
public static class Vocabulary
{
    private const string Place = "at rot sc if not";
    private const string Repeat = "rep step spin jit";
    private const string Common =
        $"{Place} {Repeat} on ostep id grow to tw wt b seg taper bend bendx twist shear wob lob nz c c2 cj hj cut g em o sway ns";

    private static readonly HashSet<string> UsePlaces = Words($"{Place} {Repeat}");
    private static readonly Dictionary<string, HashSet<string>> Fields = new()
    {
        ["ball"] = Solid("r e"),
        ["box"] = Solid("size sub"),
        ["cyl"] = Solid("r h"),
        ["lathe"] = Solid("prof curve"),
        ["tube"] = Solid("pts r sub flat loop up"),
        ["slab"] = Solid("poly d curve"),
        ["ring"] = Solid("R r flat"),
        ["star"] = Solid("n R r d"),
        ["cap"] = Solid("r e line th teeth lump"),
        ["band"] = Solid("r e line tilt th"),
        ["flat"] = Solid("poly star disc rect curve"),
        ["bone"] = Words("at parent"),
        ["push"] = Words("at rot sc"),
        ["pop"] = [],
        ["light"] = Words("at c r i fl if not"),
        ["glow"] = Words("at c r i a tex if not"),
        ["planks"] = Words("area w len b cell lift nails c cj hj g o if not"),
        ["ringstones"] = Words("area w len gap b c cj g o if not"),
        ["books"] = Words("len h d c o if not"),
        ["state"] = Words("clip walk then after tag hurry push looks"),
        ["go"] = Words("from if"),
        ["scatter"] = Words("what n area y s ez cz c if not"),
    };

    public static bool IsSolid(string kind) => Fields.TryGetValue(kind, out var known) && known.Contains("taper");

    /// <summary>True for the fields of a use line that are not variables of the used recipe.</summary>
    public static bool PlacesUse(string field) => UsePlaces.Contains(field);

    /// <summary>Kinds without an entry (use, set, def, info) take any name.</summary>
    public static IEnumerable<string> Unknown(Fields fields) =>
        Fields.TryGetValue(fields.Kind, out var known) ? fields.Values.Keys.Where(name => !known.Contains(name)) : [];

    private static HashSet<string> Solid(string own) => Words($"{Common} {own}");

    private static HashSet<string> Words(string text) => [.. text.Split(' ')];
}
