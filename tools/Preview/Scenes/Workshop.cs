using Engine.Figures;
using Engine.Figures.Motion;
using Engine.Figures.Recipes;
using Engine.Figures.Store;
using Engine.Rendering;

namespace Preview.Scenes;

/// <summary>Builds what a picture shows by name and puts it on a stage.</summary>
public sealed class Workshop(string recipes, FigureProfile profile)
{
    private readonly RecipeBook _book = RecipeBook.Load(recipes);
    private PoseBook? _poses;
    private FigureStore? _store;

    private PoseBook Poses => _poses ??= new PoseBook(_book);
    private FigureStore Store => _store ??= new FigureStore(_book, profile, null);

    /// <param name="yaw">Degrees; 0 looks away from the camera, 180 towards it.</param>
    public VisibleFigure Put(Stage stage, string name, Vector3 at, float yaw, string? pose = null, float scale = 1, float detail = 0.8f)
    {
        var figure = new VisibleFigure(Store.Figure(name, detail).Wait());
        var stand = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationY(yaw * MathF.PI / 180) * Matrix4x4.CreateTranslation(at);
        var skeleton = new Skeleton(figure.Figure.Bones);
        skeleton.Solve(skeleton.Bind(pose == null ? new Pose() : Poses.Pose(pose)), stand, figure.Bones);
        stage.Figures.Add(figure);
        return figure;
    }

    public VisibleFigure PutRoom(Stage stage, string name)
    {
        var room = new VisibleFigure(Store.Room(name, stage.Light.TowardsSun).Wait());
        stage.Figures.Add(room);
        return room;
    }

    /// <summary>Gives the figures around a point the lamps of the room that matter most there, weaker.</summary>
    public static void LightFigures(Stage stage, PackedFigure room, Vector3 at)
    {
        const int Most = 6;
        const float Share = 0.34f;
        stage.Lamps.AddRange(room.Lamps.OrderByDescending(lamp => lamp.Colour.Length() / (1 + Vector3.Distance(lamp.At, at))).Take(Most)
            .Select(lamp => lamp with { Colour = lamp.Colour * Share, Flicker = 0 }));
    }
}
