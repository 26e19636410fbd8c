using Engine.Content;
using Engine.Objects;
using Engine.Rendering;

namespace Engine.Ui;

/// <summary>
/// A window in the interface with a stage and a camera of its own. Models and effects below its object stand on that stage, and
/// nowhere else. The first object below it says `"Transform": { }`, and places there are metres.
/// </summary>
public sealed class ModelView : Graphic
{
    [Authored(Required = true)] private Lighting _light = null!;

    /// <summary>Where the camera stands.</summary>
    [Authored] private Vector3 _eye = new(0, 1.3f, -5);

    /// <summary>The point that is seen in the middle of the rectangle.</summary>
    [Authored] private Vector3 _lookAt = new(0, 0.9f, 0);

    /// <summary>Degrees between the lower and the upper edge of the rectangle.</summary>
    [Authored(Min = 1, Max = 120)] private float _fieldOfView = 26;

    /// <summary>Paints the light's sky behind the models, instead of letting the interface shine through.</summary>
    [Authored] private bool _hasSky;

    public Stage Models => field ??= new Stage(_light.Copy()) { HasSky = _hasSky };

    public CameraView Camera { get; } = new();

    internal StageHand Hand => field ??= new StageHand(Models);

    private StageView View => field ??= new StageView(Models, Camera);

    protected internal override void OnCreated()
    {
        var ahead = Vector3.Normalize(_lookAt - _eye);
        (Camera.Eye, Camera.FieldOfView) = (_eye, _fieldOfView);
        Camera.Rotation = Quaternion.CreateFromYawPitchRoll(MathF.Atan2(ahead.X, ahead.Z), -MathF.Asin(ahead.Y), 0);
        Hand.Middle = _lookAt;
    }

    /// <summary>The view on whose stage an object stands; none for the world.</summary>
    internal static ModelView? Around(SceneObject thing) => thing.GetAbove<ModelView>();

    internal void Draw(DrawList list, in Area place)
    {
        if (place.IsEmpty) return;
        Hand.Prepare();
        list.Add(View, place);
    }

    internal override void Paint(in PaintSpot spot)
    {
    }
}
