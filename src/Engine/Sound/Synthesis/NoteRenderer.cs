using Engine.Sound.Recipes;

namespace Engine.Sound.Synthesis;

/// <summary>A rendered mono sound with the second at which it starts and its place from left (-1) to right (1).</summary>
public readonly record struct Stroke(MonoSound Sound, float At, float Pan);

/// <summary>Renders a note on every layer of an instrument, and single layers with their width.</summary>
public static class NoteRenderer
{
    public static List<Stroke> Render(Instrument instrument, double hertz, double held, float strength, Dice dice)
    {
        var strokes = new List<Stroke>();
        foreach (var layer in instrument.Layers)
            Strike(layer with { Level = layer.Level + instrument.Level }, hertz, held, strength, layer.At, dice, strokes);
        return strokes;
    }

    /// <summary>A wide layer is played twice, each time a little differently, left and right.</summary>
    public static void Strike(SoundLayer layer, double hertz, double held, float strength, float at, Dice dice, List<Stroke> strokes)
    {
        if (layer.Wide <= 0)
        {
            strokes.Add(new Stroke(LayerRenderer.Render(layer, hertz, held, strength, dice), at, layer.Pan));
            return;
        }
        var half = layer with { Level = layer.Level - 3 };
        strokes.Add(new Stroke(LayerRenderer.Render(half, hertz, held, strength, dice), at, layer.Pan - layer.Wide));
        strokes.Add(new Stroke(LayerRenderer.Render(half, hertz, held, strength, dice), at, layer.Pan + layer.Wide));
    }
}
