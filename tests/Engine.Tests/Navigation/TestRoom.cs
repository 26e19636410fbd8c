using Engine.Navigation;
using Engine.Objects;

namespace Engine.Tests.Navigation;

/// <summary>A game with one room of 20 by 20 metres around the origin, and people in it.</summary>
internal sealed class TestRoom : IDisposable
{
    private readonly GameFixture _game = new();

    public TestRoom(params Vector2[][] obstacles)
    {
        Surface = new NavigationSurface { Floor = [Box(-10, -10, 10, 10)], Obstacles = obstacles };
        new SceneObject("room", _game.Scene).Add(Surface);
    }

    public NavigationSurface Surface { get; }
    public Floor Floor => _game.Loop.Crowd.Floor;

    public static Vector2[] Box(float x1, float z1, float x2, float z2) => [new(x1, z1), new(x2, z1), new(x2, z2), new(x1, z2)];

    /// <summary>A wall across the room with a door in the middle.</summary>
    public static Vector2[][] Door(float width) => [Box(-11, -0.3f, -width / 2, 0.3f), Box(width / 2, -0.3f, 11, 0.3f)];

    public Walker Enter(float x, float z, float radius = 0.5f)
    {
        var person = new SceneObject("walker", _game.Scene);
        person.Transform.Position = new Vector3(x, 0, z);
        return (Walker)person.Add(new Walker { Radius = radius });
    }

    public void For(float seconds) => _game.Frames((int)MathF.Round(seconds * 60));

    public void Dispose() => _game.Dispose();
}
