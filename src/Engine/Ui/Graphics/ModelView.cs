using Engine.Rendering;

namespace Engine.Ui;

/// <summary>A window in the interface, behind which 3D models stand on a stage of their own, seen by a camera of their own.</summary>
public sealed class ModelView : Graphic
{
    private StageView? _view;

    /// <summary>What can be seen. Nothing is drawn until somebody gives it.</summary>
    public Stage? Models
    {
        get => _view?.Stage;
        set => _view = value == null ? null : new StageView(value, Camera);
    }

    public CameraView Camera { get; } = new();

    internal void Draw(DrawList list, in Area place)
    {
        if (_view != null && !place.IsEmpty) list.Add(_view, place);
    }

    internal override void Paint(in PaintSpot spot)
    {
    }
}
