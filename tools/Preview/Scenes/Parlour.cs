/*
 * Freezes one moment of a fight into a view, with heroes, foes, a flask in flight and the effects
 * between them. Make puts the figures first, adds two effect lamps and the room's own lamps, then
 * the sprites and the camera. Nothing ties an effect to its figure but matching coordinates: some
 * come from shared fields, others are written out again, so moving a figure means moving its
 * effects too.
 */
using Engine.Figures;
using Engine.Rendering;
using Engine.Rendering.Effects;

namespace Preview.Scenes;

/// <summary>A fight in the parlour of the Haunted House, with every kind of effect at once.</summary>
public static class Parlour
{
    /// <summary>
    /// Time goes to the stage and to the effects that depend on it, so that all of them show the
    /// same instant. FlaskHeight and FlaskFlown describe the throw for both the flask and its
    /// trail.
    /// </summary>
    private const float FlaskHeight = 1.25f, FlaskFlown = 0.52f, Time = 2.3f;

    private static readonly Vector3 Orange = new(1, 0.42f, 0.24f), Violet = new(0.64f, 0.36f, 1), Blue = new(0.13f, 0.72f, 0.91f), Green = new(0.49f, 0.83f, 0.13f);
    private static readonly Vector3 Bruna = new(-2.15f, 0, 0.95f), Kez = new(2.05f, 0, 1.75f), Marlo = new(-0.35f, 0, -0.55f), Odell = new(1.15f, 0, -2.3f), Pim = new(-2.75f, 0, -2.0f);
    /// <summary>
    /// The throw starts beside Pim and ends 0.9 above the spot where the mopghost stands, (0.95, 0,
    /// 3.55).
    /// </summary>
    private static readonly Vector3 FlaskFrom = new(-2.35f, 1.15f, -2.1f), FlaskTo = new(0.95f, 0.9f, 3.55f);

    public static StageView Make(Workshop shop)
    {
        var stage = new Stage(Lights.HauntedHouse) { Time = Time };
        PutHeroes(shop, stage);
        PutFoes(shop, stage);
        // The two lamps stand near the ends of the bolt drawn in AddEffects, which runs from x
        // 0.02 to x 3.05, and have to move along with it.
        stage.EffectLamps.Add(new Lamp(new(2.8f, 1.3f, -0.8f), new(0.85f, 0.42f, 1.5f), 3.8f));
        stage.EffectLamps.Add(new Lamp(new(0.3f, 0.9f, -0.8f), new(0.8f, 0.4f, 1.3f), 2.6f));
        Workshop.LightFigures(stage, shop.PutRoom(stage, "room.parlour").Figure, new(0, 0, 1));
        AddEffects(stage.Sprites);
        var camera = new CameraView();
        camera.LookAt(new(0, 0.35f, 0.72f), pitch: 37.5f, distance: 13.1f);
        return new StageView(stage, camera);
    }

    private static void PutHeroes(Workshop shop, Stage stage)
    {
        shop.Put(stage, "hero.bruna", Bruna, -136, "guard");
        // Lifted by 0.30 for the swing, while the foot ring in AddEffects uses the plain Kez and
        // so stays on the ground.
        shop.Put(stage, "hero.kez", Kez + new Vector3(0, 0.30f, 0), 100, "boardswing");
        shop.Put(stage, "hero.marlo", Marlo, 100, "strum");
        shop.Put(stage, "hero.odell", Odell, -146, "hold.odell");
        shop.Put(stage, "hero.pim", Pim, 104, "throw");
        // Takes the same four values as the Trail in AddEffects; if they differed, the flask would
        // leave its own trail.
        shop.Put(stage, "fx.flask", Blows.OnThrow(FlaskFrom, FlaskTo, FlaskHeight, FlaskFlown), 40);
    }

    private static void PutFoes(Workshop shop, Stage stage)
    {
        shop.Put(stage, "foe.rattle", new(-1.5f, 0, 3.35f), 184, "swordup");
        shop.Put(stage, "foe.dustbunny", new(-4.25f, 0, -0.15f), 66, "hop", 1.1f);
        shop.Put(stage, "foe.chair", new(3.15f, 0, -0.55f), 248, "chairhit", 1.08f).Flash = new(1, 0.86f, 1, 0.5f);
        shop.Put(stage, "foe.candlewick", new(4.05f, 0, 1.85f), 238, "flare", 1.1f);
        shop.Put(stage, "foe.mopghost", new(0.95f, 0, 3.55f), 186, "float", 1.1f);
        // Without a pose name, Workshop.Put binds an empty Pose.
        shop.Put(stage, "foe.portrait", new(-4.0f, 0, 3.6f), 160, null, 1.1f);
    }

    private static void AddEffects(Sprites sprites)
    {
        var moonlight = new Vector3(0.42f, 0.58f, 1);
        sprites.FootRing(Bruna, Orange);
        sprites.FootRing(Kez, Green);
        sprites.FootRing(Marlo, Violet);
        sprites.FootRing(Odell, Violet);
        sprites.FootRing(Pim, Blue);
        // Lies around Bruna, whose own z is 0.95.
        sprites.Warning(new(-2.15f, 0, 1.0f), 1.6f, 0.68f, Time);
        sprites.Bolt(new(0.02f, 0.62f, -0.62f), new(3.05f, 0.95f, -0.62f), new(0.66f, 0.42f, 1), 4);
        sprites.Hit(new(3.05f, 1.05f, -0.75f), new(0.85f, 0.55f, 1), 0.85f, 8);
        sprites.Trail(FlaskFrom, FlaskTo, FlaskHeight, FlaskFlown, new(0.45f, 1, 0.35f), 0.42f);
        sprites.Healing(Odell, Time, 6);
        // Centred near Kez with 1.15 as its radius, so it reaches to about x 3.30; the hit on the
        // next line sits at 3.25, on the way to the candlewick.
        sprites.Swing(new(2.15f, 0.80f, 1.75f), 1.15f, 123, new(0.62f, 1, 0.30f));
        sprites.Hit(new(3.25f, 0.80f, 1.75f), new(1, 0.85f, 0.35f), 0.34f, 21, 0.8f);
        sprites.Dust(new(2.0f, 0, 1.75f), 4);
        sprites.Dust(new(-4.25f, 0, -0.15f), 9, 5, 0.8f);
        sprites.Motes(60, new(-7, 0.2f, -3), new(7, 3.2f, 5.5f), Time);
        sprites.WindowLight(-3.75f, moonlight);
        sprites.WindowLight(3.75f, moonlight);
        sprites.Mist(new(0.30f, 0.42f, 0.85f), Time);
    }
}
