using Engine.Diagnostics;
using Engine.Figures;
using Engine.Loop;
using Engine.Objects;

namespace Engine.Rendering;

/// <summary>
/// Prepares the stage for a picture: its time, the lamps for its figures, and everything that glows or flies. Whoever shows the stage
/// calls it, so that nothing is painted which nobody sees.
/// </summary>
public sealed class StageHand(Stage stage)
{
    private const int MostLamps = 6;
    private const float FogHurry = 14, NoFog = 1e5f;
    private const float FigureShare = 0.34f; // of a lamp's strength; rooms have it in full

    private readonly GameLoop _loop = GameLoop.Current;
    private readonly List<SpritePainter> _painters = [];
    private Lighting? _light;
    private double _lastPicture;

    private Action<SpritePainter> PaintCall => field ??= painter => painter.Paint(stage.Sprites, stage.Time);

    /// <summary>The figures here get the lamps of the rooms that matter most.</summary>
    public Vector3 Middle { get; set; }

    public void Prepare()
    {
        stage.Time = (float)(_loop.Clock.Seconds % 3600); // the graphics card counts in short numbers
        MoveFog();
        stage.Lamps.Clear();
        stage.EffectLamps.Clear();
        stage.Sprites.Clear();
        foreach (var figure in stage.Figures)
        {
            stage.Sprites.Glows(figure, stage.Time);
            if (figure.Figure.IsRoom) ChooseLamps(figure);
        }
        foreach (var painter in _painters) Lifecycle.Guard(painter, PaintCall);
        DrawDebugLines();
    }

    internal void Add(SpritePainter painter) => _painters.Add(painter);
    internal void Remove(SpritePainter painter) => _painters.StrikeOff(painter);

    /// <summary>Another place has its own fog from the first moment.</summary>
    private void MoveFog()
    {
        double passed = _loop.Clock.RealSeconds - _lastPicture;
        _lastPicture = _loop.Clock.RealSeconds;
        var wanted = Fog.Of(stage.Light);
        bool jumps = _light != stage.Light || MathF.Max(wanted.From, stage.Fog.From) > NoFog;
        _light = stage.Light;
        stage.ShownFog = jumps ? wanted : Fog.Mix(stage.Fog, wanted, 1 - MathF.Exp(-FogHurry * (float)passed));
    }

    private void DrawDebugLines()
    {
        var lines = DebugLines.All;
        for (int i = 0; i < lines.Count; i++)
        {
            var (start, end, colour, _) = lines[i];
            stage.Sprites.Ribbon([new RibbonPoint(start, 0.015f), new RibbonPoint(end, 0.015f)], SpriteMask.Full,
                new Vector3(colour.R, colour.G, colour.B), cover: 1, strength: colour.A);
        }
    }

    private void ChooseLamps(VisibleFigure room)
    {
        foreach (var lamp in room.Figure.Lamps)
        {
            var placed = lamp with { At = Vector3.Transform(lamp.At, room.Bones[0]), Colour = lamp.Colour * FigureShare, Flicker = 0 };
            int place = stage.Lamps.Count;
            while (place > 0 && Weight(stage.Lamps[place - 1]) < Weight(placed)) place--;
            if (place >= MostLamps) continue;
            if (stage.Lamps.Count == MostLamps) stage.Lamps.RemoveAt(MostLamps - 1);
            stage.Lamps.Insert(place, placed);
        }
    }

    private float Weight(Lamp lamp) => lamp.Colour.Length() / (1 + Vector3.Distance(lamp.At, Middle));
}
