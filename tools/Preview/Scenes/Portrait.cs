/*
 * Frames one figure, whatever its size, by measuring its bounds and moving the camera back until
 * it fits. Make lights the stage with a changed copy of Lights.Menu and puts the figure on it
 * together with the ground, whose bounds are left out of the measuring.
 */
using Engine.Rendering;

namespace Preview.Scenes;

/// <summary>A single figure or prop on a plain ground, as large as fits.</summary>
public static class Portrait
{
    private const float View = 26, Detail = 1.2f;

    public static StageView Make(Workshop shop, string name, float aspect, string? pose = null, float yaw = 160)
    {
        var stage = new Stage(Lights.Menu with
        {
            SkyTop = new(0.16f, 0.15f, 0.32f),
            SkyMiddle = new(0.29f, 0.24f, 0.41f),
            SkyBottom = new(0.42f, 0.34f, 0.5f),
            Horizon = 0,
            InkWidth = 2,
            Vignette = 0.25f,
            ShadowMiddle = Vector3.Zero,
        })
        { Time = 1 };
        var figure = shop.Put(stage, name, Vector3.Zero, yaw, pose, detail: Detail).Figure;
        shop.Put(stage, "stage", Vector3.Zero, 0);

        var (low, high) = (figure.Low, figure.High);
        float width = 2 * MathF.Max(MathF.Max(-low.X, high.X), MathF.Max(-low.Z, high.Z)), height = high.Y - low.Y;
        // Half the height the camera must show, margins included. A figure 2 high and 1 wide at
        // aspect 1 gives max(2.5, 1.05) / 2 = 1.25; at half the 26 degree view, the distance is
        // 1.25 / tan 13°, about 5.4.
        float reach = MathF.Max(height * 1.25f, width * 1.05f / aspect) / 2;
        stage.Light.ShadowReach = MathF.Max(2, reach * 2.5f);
        var camera = new CameraView { FieldOfView = View };
        camera.LookAt(new(0, low.Y + height * 0.49f, 0), pitch: 10, distance: reach / MathF.Tan(View * MathF.PI / 360));
        return new StageView(stage, camera);
    }
}
