using Engine.Cameras;
using Engine.Desktop;
using Engine.Desktop.Drawing;
using Engine.Figures;
using Engine.Rendering;
using Fights;
using Talvik.Controllers;
using Talvik.Stats;

namespace Readability;

/// <summary>
/// Draws one frame again and again: without the interface, without effects, and with each fighter in white, alone and among the others.
/// </summary>
internal sealed class FrameMeasure(FightGame game, GameWindow window)
{
    /// <summary>A colour channel that differs by more has been changed.</summary>
    private const int Changed = 64;

    private const int NearWhite = 215, NotWhite = 200;

    /// <summary>How wide a white line may be, such as the clock around a boss, that bleaches nothing.</summary>
    private const int Line = 16;

    private static readonly FigurePaint White = new() { Glow = Vector4.One, ThroughFog = 1 },
        Black = new() { Glow = Vector4.UnitW, ThroughFog = 1 };

    private readonly Stage _stage = game.Service<Stage>();
    private readonly DrawList _picture = new();
    private readonly Area _middle = new(window.Width / 8, window.Height / 6, window.Width * 7 / 8, window.Height * 3 / 4);

    /// <summary>The graphics card is handed a new room's figures a few at a time.</summary>
    private int _framesToSettle = 25;

    /// <returns>The frame as the player sees it.</returns>
    public Snapshot Count(Tally tally)
    {
        var seen = Capture();
        byte[] world = DrawWorld();
        _stage.Sprites.Clear(); // the next frame paints them anew
        _stage.EffectLamps.Clear();
        byte[] bare = DrawWorld();

        tally.Bleached.Add(Bleached(world, bare));
        CountFighters(tally, seen.Pixels, world, bare);
        return seen;
    }

    /// <summary>Pictures are painted by workers, so a few frames are shown first, in which no time passes.</summary>
    public Snapshot Capture()
    {
        for (int i = 0; i < _framesToSettle; i++)
        {
            Thread.Sleep(30);
            game.Host.Step(0);
            game.Host.Draw(_picture);
            window.Show(_picture);
        }
        _framesToSettle = 2;
        return window.Capture(_picture);
    }

    private static bool Differs(byte[] a, byte[] b, int at) =>
        Math.Abs(a[at] - b[at]) > Changed || Math.Abs(a[at + 1] - b[at + 1]) > Changed || Math.Abs(a[at + 2] - b[at + 2]) > Changed;

    private static int Darkest(byte[] pixels, int at) => Math.Min(pixels[at], Math.Min(pixels[at + 1], pixels[at + 2]));

    private byte[] DrawWorld()
    {
        var camera = game.Service<CameraSteps>().Main!.View;
        _picture.Clear();
        _picture.Add(new StageView(_stage, camera), camera.Viewport);
        return window.Capture(_picture).Pixels;
    }

    private double Bleached(byte[] world, byte[] bare)
    {
        int count = 0, row = window.Width * 4;
        for (int y = (int)_middle.Bottom; y < _middle.Top; y++)
            for (int x = (int)_middle.Left, at = ((window.Height - 1 - y) * window.Width + x) * 4; x < _middle.Right; x++, at += 4)
                if (IsBleached(at) && (IsBleached(at - Line * 4) || IsBleached(at + Line * 4))
                    && (IsBleached(at - Line * row) || IsBleached(at + Line * row))) count++;
        return count / (_middle.Width * _middle.Height);

        bool IsBleached(int at) => Darkest(world, at) >= NearWhite && Darkest(bare, at) < NotWhite;
    }

    private void CountFighters(Tally tally, byte[] seen, byte[] world, byte[] bare)
    {
        VisibleFigure[] before = [.. _stage.Figures];
        var bodies = game.Loop.Scenes.FindAll<BaseStats>().Where(static stats => !stats.IsDead)
            .Select(static stats =>
                (Counts: stats.Object.Get<SummonedEntity>() == null, Figure: stats.Object.GetBelow<Model>()!.Picture!)).ToArray();
        _stage.HasSky = false;
        foreach (var (_, figure) in bodies.Where(static body => body.Counts))
        {
            byte[] alone = DrawMask(figure, [figure]), among = DrawMask(figure, bodies.Select(static body => body.Figure));
            int whole = 0, visible = 0, veiled = 0, free = 0;
            for (int at = 0; at < alone.Length; at += 4)
            {
                if (Darkest(alone, at) < NotWhite) continue;
                whole++;
                if (Darkest(among, at) < NotWhite) continue;
                visible++;
                if (Differs(world, bare, at)) veiled++;
                else if (!Differs(seen, world, at)) free++;
            }
            tally.Veiled.Add(veiled * 3 > whole);
            tally.HiddenByOthers.Add(visible * 2 < whole);
            tally.HiddenByAnything.Add(free * 2 < whole || whole == 0);
        }
        _stage.HasSky = true;
        Show(before);
    }

    private byte[] DrawMask(VisibleFigure white, IEnumerable<VisibleFigure> figures)
    {
        Show(figures);
        foreach (var figure in _stage.Figures) figure.Paint = figure == white ? White : Black;
        return DrawWorld();
    }

    private void Show(IEnumerable<VisibleFigure> figures)
    {
        _stage.Figures.Clear();
        _stage.Figures.AddRange(figures);
    }
}
