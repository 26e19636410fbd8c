using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Talvik.Common.Maths;

namespace Talvik.Presentation.Props;

/// <summary>Throws things out, one after the other, each in a direction of its own.</summary>
public sealed class ItemSpawner : Behaviour
{
    /// <summary>Seconds between two of them.</summary>
    [Authored(Min = 0, Max = 0.5)] private float _spawnInterval = 0.01f;

    /// <summary>Metres a second, along the floor.</summary>
    [Authored] private float _initialVelocity = 1;

    public async Task SpawnItem(SceneObject template, int amount)
    {
        var (position, rotation) = (Transform.Position, Transform.Rotation);
        for (int i = 0; i < amount && !IsDestroyed; i++)
        {
            var body = template.Copy(position, rotation).GetBelow<ThrownBody>();
            body?.Velocity = VectorUtils.AngleToVector3XZ(GameRandom.Between(0, 360)) * _initialVelocity;
            await Wait.Seconds(_spawnInterval);
        }
    }
}
