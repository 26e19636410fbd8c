/*
 * Refills a stage for each picture, driven by the loop's picture phase, which the constructor
 * joins and Dispose leaves. Lamps, effect lamps and sprites are emptied first, then come figure
 * glows and room lamps, the painters that have added themselves, and debug lines. So whatever a
 * painter adds lasts for one picture and must be painted again in the next.
 */
using Engine.Diagnostics;
using Engine.Figures;
using Engine.Loop;
using Engine.Objects;

namespace Engine.Rendering;

/// <summary>Prepares the stage for each picture: its time, the lamps for its figures, and everything that glows or flies.</summary>
public sealed class StageSteps : IDisposable
{
    private const int MostLamps = 6;
    private const float FogHurry = 14, NoFog = 1e5f;
    private const float FigureShare = 0.34f; // of a lamp's strength; rooms have it in full

    private readonly GameLoop _loop = GameLoop.Current;
    private readonly Stage _stage;
    private readonly List<SpritePainter> _painters = [];
    private Lighting? _light;

    public StageSteps(Stage stage)
    {
        _stage = stage;
        _loop.On(FramePhase.Picture, Prepare);
    }

    /// <summary>The figures here get the lamps of the rooms that matter most.</summary>
    public Vector3 Middle { get; set; }

    public void Dispose() => _loop.Off(FramePhase.Picture, Prepare);

    internal void Add(SpritePainter painter) => _painters.Add(painter);
    internal void Remove(SpritePainter painter) => _painters.StrikeOff(painter);

    private void Prepare()
    {
        _stage.Time = (float)(_loop.Clock.Seconds % 3600); // the graphics card counts in short numbers
        MoveFog();
        _stage.Lamps.Clear();
        _stage.EffectLamps.Clear();
        _stage.Sprites.Clear();
        foreach (var figure in _stage.Figures)
        {
            _stage.Sprites.Glows(figure, _stage.Time);
            if (figure.Figure.IsRoom) ChooseLamps(figure);
        }
        // Sprites drops what no longer fits, so in a crowded frame painters lose out before glows,
        // and debug lines before both.
        foreach (var painter in _painters) painter.Paint(_stage.Sprites, _stage.Time);
        DrawDebugLines();
    }

    /// <summary>Another place has its own fog from the first moment.</summary>
    private void MoveFog()
    {
        var wanted = Fog.Of(_stage.Light);
        // On the first picture _light is still null, so the fog is taken over at once instead of
        // blended.
        bool jumps = _light != _stage.Light || MathF.Max(wanted.From, _stage.Fog.From) > NoFog;
        _light = _stage.Light;
        // The exponent keeps the pace independent of the frame rate: a RealDelta of 1/60 gives a
        // share of about 0.21.
        _stage.ShownFog = jumps ? wanted : Fog.Mix(_stage.Fog, wanted, 1 - MathF.Exp(-FogHurry * _loop.Clock.RealDelta));
    }

    private void DrawDebugLines()
    {
        var lines = DebugLines.All;
        for (int i = 0; i < lines.Count; i++)
        {
            var (start, end, colour, _) = lines[i];
            _stage.Sprites.Ribbon([new RibbonPoint(start, 0.015f), new RibbonPoint(end, 0.015f)], SpriteMask.Full,
                new Vector3(colour.R, colour.G, colour.B), cover: 1, strength: colour.A);
        }
    }

    private void ChooseLamps(VisibleFigure room)
    {
        foreach (var lamp in room.Figure.Lamps)
        {
            var placed = lamp with { At = Vector3.Transform(lamp.At, room.Bones[0]), Colour = lamp.Colour * FigureShare, Flicker = 0 };
            // The list stays sorted from heaviest to lightest; a lamp of equal weight goes behind
            // those already there.
            int place = _stage.Lamps.Count;
            while (place > 0 && Weight(_stage.Lamps[place - 1]) < Weight(placed)) place--;
            // Place 6 means that six lamps matter at least as much.
            if (place >= MostLamps) continue;
            if (_stage.Lamps.Count == MostLamps) _stage.Lamps.RemoveAt(MostLamps - 1);
            _stage.Lamps.Insert(place, placed);
        }
    }

    /// <summary>
    /// Adding 1 keeps the weight finite at Middle itself: colour length 2 at 3 metres weighs 0.5.
    /// </summary>
    private float Weight(Lamp lamp) => lamp.Colour.Length() / (1 + Vector3.Distance(lamp.At, Middle));
}
