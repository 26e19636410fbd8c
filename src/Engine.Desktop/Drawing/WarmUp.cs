using Engine.Desktop.Card;
using Engine.Figures;
using Engine.Rendering;

namespace Engine.Desktop.Drawing;

/// <summary>
/// Draws a speck in every way that the world is drawn, one way a frame. Drivers finish a shader only when it is first used,
/// which may take a tenth of a second: better while a loading screen shows than in a fight.
/// </summary>
internal sealed class WarmUp(WorldPasses passes, StagePainter painter, CardStore store)
{
    private static readonly Area Speck = new(0, 0, 1, 1);

    private readonly StageView _view = MakeView();
    private readonly StageCalls _calls = new();
    private int _done;
    private bool _isDone;

    /// <summary>Draws, so that the picture must be cleared afterwards; false if there is nothing to draw now.</summary>
    public bool Next(RenderTarget target)
    {
        if (_isDone) return false;
        _calls.Read(_view, Speck, target.Height, passes, store);
        if (_calls.Solids.Count == 0)
        {
            store.Send(); // its mesh, which was asked for just now
            return true;
        }
        int solids = _calls.Solids.Count, all = solids + _calls.Fading.Count;
        KeepOnly(_calls.Solids, _done);
        KeepOnly(_calls.Fading, _done - solids);
        if (_done > 0) _calls.Shadows.Clear();
        target.Clear();
        painter.Draw(_calls, target, Speck, Speck);
        _isDone = ++_done == all;
        return true;
    }

    private static void KeepOnly(List<DrawCall> calls, int place)
    {
        var kept = place >= 0 && place < calls.Count ? calls[place] : default;
        calls.Clear();
        if (kept.Pass != null) calls.Add(kept);
    }

    private static StageView MakeView()
    {
        var stage = new Stage(new Lighting { TowardsSun = Vector3.UnitY });
        PackedFigure figure = MakeFigure(isRoom: false), room = MakeFigure(isRoom: true);
        foreach (float fade in (ReadOnlySpan<float>)[0, 0.1f])
        {
            var paint = new FigurePaint { Fade = fade, Hidden = Vector4.One }; // the figures stand in one place, so one hides the other
            stage.Figures.Add(new VisibleFigure(figure) { Paint = paint });
            stage.Figures.Add(new VisibleFigure(room) { Paint = paint });
            stage.Figures.Add(new VisibleFigure(room) { Paint = paint, CatchesShadows = false });
        }
        stage.Sprites.Sprite(Vector3.Zero, 1, SpriteMask.Soft, Vector3.One);
        return new StageView(stage, new CameraView { Eye = new Vector3(0, 0, -5), Viewport = Speck });
    }

    private static PackedFigure MakeFigure(bool isRoom)
    {
        PackedVertex At(float x, float y) => new(new Vertex { Position = new(x, y, 0), Normal = -Vector3.UnitZ, Outline = 1 });
        var corners = new CornerRange(0, 3);
        var piece = new PackedPiece([At(0, 0), At(0, 1), At(1, 0)], [0, 1, 2], corners, corners, corners);
        return new PackedFigure("speck", isRoom, [piece], [new Bone("root", -1, Vector3.Zero)], [], [])
        { Info = new Dictionary<string, string>(), Low = Vector3.Zero, High = Vector3.One };
    }
}
