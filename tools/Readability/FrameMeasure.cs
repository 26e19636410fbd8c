using Engine.Cameras;
using Engine.Desktop;
using Engine.Desktop.Drawing;
using Engine.Figures;
using Engine.Rendering;
using Engine.Ui;
using Fights;
using Talvik.Common.UI;
using Talvik.Controllers;
using Talvik.Screens.CombatHud;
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
    private static readonly Area Middle = new(160, 120, 1120, 540);
    private static readonly FigurePaint White = new() { Glow = Vector4.One, ThroughFog = 1 },
        Black = new() { Glow = Vector4.UnitW, ThroughFog = 1 };

    private readonly Stage _stage = game.Service<Stage>();
    private readonly DrawList _picture = new();

    /// <summary>The graphics card is handed a new room's figures a few at a time.</summary>
    private int _framesToSettle = 25;

    /// <returns>The frame as the player sees it.</returns>
    public Snapshot Count(Tally tally)
    {
        WaitForPaint();
        var seen = window.Capture(_picture);
        byte[] world = DrawWorld();
        _stage.Sprites.Clear(); // the next frame paints them anew
        _stage.EffectLamps.Clear();
        byte[] bare = DrawWorld();

        tally.Bleached.Add(Bleached(world, bare));
        CountFighters(tally, seen.Pixels, world, bare);
        CountSigns(tally);
        return seen;
    }

    private static bool Differs(byte[] a, byte[] b, int at) =>
        Math.Abs(a[at] - b[at]) > Changed || Math.Abs(a[at + 1] - b[at + 1]) > Changed || Math.Abs(a[at + 2] - b[at + 2]) > Changed;

    private static int Darkest(byte[] pixels, int at) => Math.Min(pixels[at], Math.Min(pixels[at + 1], pixels[at + 2]));

    /// <summary>How many of the areas are covered by one of the others to more than this share.</summary>
    private static int Overlapping(Area[] areas, float share) =>
        areas.Where((area, i) => areas.Where((_, j) => j != i).Select(other => area.Shared(other))
        .Any(both => !both.IsEmpty && both.Width * both.Height > share * area.Width * area.Height)).Count();

    /// <summary>Digits with their outline fill four fifths of the height of a line.</summary>
    private static Area InkOf(Label number)
    {
        var line = UIUtils.GetScreenRect((UiRect)number.Transform);
        return line with { Bottom = line.Bottom + line.Height / 10, Top = line.Top - line.Height / 10 };
    }

    /// <summary>Figures and pictures are made by workers, which a game that runs at full speed leaves behind.</summary>
    private void WaitForPaint()
    {
        for (int i = 0; i < _framesToSettle
            || game.Loop.Scenes.FindAll<Model>().Exists(static model => model is { Picture: null, Figure.Length: > 0 }); i++)
        {
            Thread.Sleep(30);
            game.Host.Step(0);
            game.Host.Draw(_picture);
            window.Show(_picture);
        }
        _framesToSettle = 2;
    }

    private byte[] DrawWorld()
    {
        var camera = game.Service<CameraSteps>().Main!.View;
        _picture.Clear();
        _picture.Add(new StageView(_stage, camera), camera.Viewport);
        return window.Capture(_picture).Pixels;
    }

    private double Bleached(byte[] world, byte[] bare)
    {
        int count = 0;
        for (int y = (int)Middle.Bottom; y < Middle.Top; y++)
            for (int x = (int)Middle.Left, at = ((window.Height - 1 - y) * window.Width + x) * 4; x < Middle.Right; x++, at += 4)
                if (Darkest(world, at) >= NearWhite && Darkest(bare, at) < NotWhite) count++;
        return count / (Middle.Width * Middle.Height);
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
            tally.Fighters++;
            if (veiled * 3 > whole) tally.Veiled++;
            if (visible * 2 < whole) tally.HiddenByOthers++;
            if (free * 2 < whole || whole == 0) tally.HiddenByAnything++;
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

    /// <summary>A bar counts with its icons and words.</summary>
    private void CountSigns(Tally tally)
    {
        Area[][] bars = [.. game.Loop.Scenes.FindAll<EntityHealthBar>().Where(static bar => bar.Object.Get<PlayerTargetHealthBar>() == null)
            .Select(static bar =>
                bar.Object.GetAllBelow<Image>().Where(static image => image.Object.GetAbove<CanvasGroup>() is not { Alpha: < 0.1f })
                .Select(static image => UIUtils.GetScreenRect((UiRect)image.Transform)).ToArray()).Where(static parts => parts.Length > 0)];
        tally.Bars += bars.Length;
        tally.BarsTouching += bars.Count(bar => bars.Any(other => other != bar && bar.Any(a => other.Any(b => !a.Shared(b).IsEmpty))));

        Area[] numbers = [.. game.Loop.Scenes.FindAll<DamageTextUI>().Select(static text => text.Object.GetBelow<Label>()).OfType<Label>()
            .Where(static label => label.Text.Length > 0).Select(InkOf)];
        tally.Numbers += numbers.Length;
        tally.NumbersOnNumbers += Overlapping(numbers, 0.25f);
    }
}
