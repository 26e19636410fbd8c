using Engine.Content;
using Engine.Figures;
using Engine.Figures.Recipes;
using Engine.Injection;
using Engine.Navigation;
using Engine.Objects;
using Engine.Scenes;
using R3;

namespace Talvik.Encounters;

/// <summary>Furnishes a room from the `info` of its recipe: door leaves, chest, shrine and obstacles.</summary>
public sealed class RoomSet : Behaviour, IPrepared
{
    private const string ObstaclePrefix = "obstacle.";

    /// <summary>Shows the room's recipe.</summary>
    [Authored(Required = true)] private Model _walls = null!;

    /// <summary>Leaves of the main and the side door. Each is hidden when the recipe names none.</summary>
    [Authored(Required = true)] private Model _mainDoor = null!, _sideDoor = null!;

    /// <summary>Moved to where the recipe wants the chest; it is in the way only in rooms with a reward.</summary>
    [Authored(Required = true)] private NavigationObstacle _chest = null!;

    /// <summary>Moved to where the recipe wants the shrine, or hidden.</summary>
    [Authored(Required = true)] private SceneObject _shrine = null!;

    [Inject] private readonly RecipeInfo _recipes = null!;
    [Inject] private readonly EncounterService _encounterService = null!;

    public Task Prepare()
    {
        var info = _recipes.Of(_walls.Figure);
        Hang(_mainDoor, info.GetValueOrDefault("door"));
        Hang(_sideDoor, info.GetValueOrDefault("sidedoor"));
        Put(_chest.Object, info.GetValueOrDefault("chest"));
        Put(_shrine, info.GetValueOrDefault("shrine"));
        if (_encounterService.CurrentEncounterValue is not { HasReward: true }) _chest.Object.Active = false;
        foreach (var (name, value) in info)
            if (name.StartsWith(ObstaclePrefix, StringComparison.Ordinal)) AddObstacle(name, Numbers.ParseList(value));
        return Task.CompletedTask;
    }

    /// <summary>The recipes of the door leaves that the room will show.</summary>
    public IEnumerable<string> Leaves(RecipeInfo recipes) =>
        recipes.Of(_walls.Figure).Where(static entry => entry.Key is "door" or "sidedoor").Select(static entry => entry.Value);

    private static void Hang(Model leaf, string? recipe)
    {
        leaf.Object.Active = recipe != null;
        leaf.Figure = recipe ?? "";
    }

    private static void Put(SceneObject thing, string? position)
    {
        thing.Active = position != null;
        if (position != null) thing.Transform.LocalPosition = new Vector3(Numbers.ParseList(position));
    }

    /// <param name="shape">x, z and diameter; or x, z, width, depth and turn.</param>
    private void AddObstacle(string name, float[] shape)
    {
        var obstacle = new SceneObject(name, Object).Add<NavigationObstacle>();
        obstacle.Round = shape.Length == 3;
        obstacle.Size = obstacle.Round ? new Vector2(shape[2]) : new Vector2(shape[2], shape[3]);
        obstacle.Transform.LocalPosition = new Vector3(shape[0], 0, shape[1]);
        if (!obstacle.Round) obstacle.Transform.LocalEulerAngles = new Vector3(0, shape[4], 0);
    }
}
