using Engine.Desktop.Card;
using Engine.Figures;
using Engine.Rendering;
using Raylib_cs;

namespace Engine.Desktop.Drawing;

/// <summary>
/// Draws what the game wants to show. The interface can be drawn at once; the shaders of the world are built one a frame
/// while a loading screen shows, or all together when somebody wants to see the world earlier.
/// </summary>
public sealed class Renderer
{
    private readonly CardStore _store = new();
    private readonly InterfacePainter _interface = new();
    private readonly WorldPasses _passes;
    private readonly Task<byte[]> _masks = Task.Run(SpriteMasks.Paint);
    private readonly List<StageCalls> _views = [];
    private StagePainter? _stages;
    private WarmUp? _warmUp;
    private uint _corners;

    public Renderer(DrawingQuality quality)
    {
        _passes = new WorldPasses(quality);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
    }

    /// <summary>
    /// Asks for a figure's mesh on the graphics card; true once it is there. One that is drawn unasked appears a little later.
    /// </summary>
    public bool Prepare(PackedFigure figure) => _store.Find(figure) != null;

    /// <summary>Sends everything that still waits, however long it takes.</summary>
    public void PrepareAll() => _store.SendAll();

    internal void Draw(DrawList list, RenderTarget target)
    {
        _store.Discarded.Free();
        _store.Send();
        _corners = _interface.Send(list);
        ReadViews(list, target);
        DrawAgain(list, target);
    }

    /// <summary>
    /// One more step towards drawing the world without a hitch; false if there is none to take now. Spoils what is on the target.
    /// </summary>
    internal bool GetReady(RenderTarget target)
    {
        if (_passes.AreReady && _stages != null) return (_warmUp ??= new WarmUp(_passes, _stages, _store)).Next(target);
        if (!_passes.AreReady) _passes.BuildNext();
        else if (_masks.IsCompleted) _stages = BuildStages();
        else return false;
        return true;
    }

    /// <summary>Makes room on the card for what will soon be painted; false if there is enough.</summary>
    internal bool MakeRoom() => _store.MakeRoom();

    /// <summary>Draws the same list once more, from what already lies on the graphics card.</summary>
    internal void DrawAgain(DrawList list, RenderTarget target)
    {
        target.Clear();
        int views = 0;
        bool begun = false;
        foreach (ref readonly var batch in list.Batches)
        {
            if (batch.View != null)
            {
                var calls = _views[views++];
                if (!batch.Visible.IsEmpty) _stages!.Draw(calls, target, batch.View.Camera.Viewport, batch.Visible);
                begun = false;
                continue;
            }
            if (!begun) _interface.Begin(_corners, target);
            begun = true;
            InterfacePainter.Draw(_store.Find(batch.Texture!), batch.FirstCorner, batch.CornerCount);
        }
    }

    private void ReadViews(DrawList list, RenderTarget target)
    {
        int count = 0;
        foreach (ref readonly var batch in list.Batches)
        {
            if (batch.View is not { } view) continue;
            _stages ??= BuildStages();
            if (count == _views.Count) _views.Add(new StageCalls());
            var calls = _views[count++];
            if (batch.Visible.IsEmpty)
            {
                foreach (var figure in view.Stage.Figures) Prepare(figure.Figure); // it may be seen again soon
                continue;
            }
            calls.Read(view, target.Scale(view.Camera.Viewport), target.Scale(new Area(0, 0, target.Width, target.Height)).Height,
                _passes, _store);
        }
    }

    private unsafe StagePainter BuildStages()
    {
        while (!_passes.AreReady) _passes.BuildNext();
        uint texture;
        fixed (byte* first = _masks.Result) texture = Rlgl.LoadTexture(first, SpriteMasks.Size, SpriteMasks.Size,
            PixelFormat.UncompressedGrayscale, 1);
        CardTexture.Smooth(texture);
        return new StagePainter(_passes, texture);
    }
}
