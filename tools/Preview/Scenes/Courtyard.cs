/*
 * Sets up the courtyard as a still view: five posed heroes, the room, the clouds and a sun made of
 * sprites. Make fills one Stage through the Workshop, then pairs it with a camera. The room must
 * be put before the figures can be lit, because LightFigures picks from the lamps that the room
 * brings along.
 */
using Engine.Rendering;

namespace Preview.Scenes;

/// <summary>The college courtyard on its floating island at dusk.</summary>
public static class Courtyard
{
    public static StageView Make(Workshop shop)
    {
        var stage = new Stage(Lights.CourtyardAtDusk) { Time = 2.3f };
        void Put(string name, float x, float z, float yaw, string pose) => shop.Put(stage, name, new(x, 0, z), yaw, pose, 1.15f);
        Put("hero.bruna", -2.6f, -2.2f, 150, "idle");
        Put("hero.pim", -1.0f, -3.3f, 200, "idle");
        Put("hero.odell", 2.2f, -2.6f, 205, "idle");
        Put("hero.kez", 3.3f, -0.2f, 230, "walk");
        Put("hero.marlo", -3.0f, 0.9f, 140, "hold.marlo");
        Workshop.LightFigures(stage, shop.PutRoom(stage, "room.hub").Figure, new(0, 0, -1));
        shop.PutRoom(stage, "room.clouds").CatchesShadows = false;
        AddSun(stage.Sprites);

        var camera = new CameraView { FieldOfView = 34 };
        camera.LookAt(new(0, 2.5f, 1.4f), pitch: 24, distance: 34.5f);
        return new StageView(stage, camera);
    }

    private static void AddSun(Sprites sprites)
    {
        // This place is set apart from the light's TowardsSun, so moving the sun here turns no
        // shadow. All three sprites share it: a wide glow, the small disc and a middling glow.
        var sun = new Vector3(-30, -1.5f, 92);
        sprites.Sprite(sun, 30, SpriteMask.Soft, new(1, 0.55f, 0.25f), 0.75f);
        sprites.Sprite(sun, 6.2f, SpriteMask.Disc, new(1, 0.86f, 0.55f), 0.95f, 0.6f);
        sprites.Sprite(sun, 13, SpriteMask.Soft, new(1, 0.8f, 0.5f), 0.6f);
    }
}
