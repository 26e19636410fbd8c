namespace Engine.Figures.Recipes;

/// <summary>Everything that the vertices of one solid share: bones, paint, surface.</summary>
/// <param name="AnchorBone">The bone of the ball that it sits on, or -1.</param>
/// <param name="Colours">At the lower and the upper end.</param>
public sealed record Part(Fields Fields, int Bone, int SecondBone, int AnchorBone, (Vector3 Low, Vector3 High) Colours)
{
    private readonly float[] _blend = Fields.Has("tw") ? Fields.List("tw", 2) : [0, 1];
    private readonly float _fixedShare = Fields.Number("wt", float.NaN), _cut = Fields.Number("cut", float.NaN);
    private readonly Vertex _surface = new()
    {
        Gloss = Fields.Number("g", 0.15f),
        Glow = Fields.Number("em", 0),
        Outline = Fields.Kind == "flat" ? 0 : Fields.Number("o", 1), // a line around a painted mark would hide it
        Sway = Fields.Number("sway", 0),
        AlwaysSunny = Fields.Has("ns"),
        Openness = 1,
        Sun = 1,
    };

    public Vertex Vertex(float along)
    {
        float paint = float.IsNaN(_cut) ? along : along > _cut ? 1 : 0;
        return _surface with
        {
            Colour = Vector3.Clamp(Vector3.Lerp(Colours.Low, Colours.High, paint), Vector3.Zero, Vector3.One),
            Bone = Bone,
            SecondBone = SecondBone,
            Share = SecondBone == Bone ? 0 : Share(along),
        };
    }

    private float Share(float along)
    {
        if (!float.IsNaN(_fixedShare)) return _fixedShare;
        float t = Math.Clamp((along - _blend[0]) / (_blend[1] - _blend[0]), 0, 1);
        return t * t * (3 - 2 * t);
    }
}
