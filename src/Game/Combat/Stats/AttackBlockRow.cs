using Engine.Content;
using Engine.Objects;

namespace Talvik.Stats;

/// <summary>Shows one visual for every attack that will be blocked, each a step behind the last.</summary>
internal sealed class AttackBlockRow(SceneObject container, Template template)
{
    private const float Step = 0.25f;

    private readonly List<SceneObject> _spawned = [];

    public void Show(int count)
    {
        container.Active = count > 0;
        while (_spawned.Count > Math.Max(count, 0))
        {
            _spawned[^1].Destroy();
            _spawned.RemoveAt(_spawned.Count - 1);
        }
        while (_spawned.Count < count)
        {
            var block = template.Root.Copy(container);
            block.Transform.Position += new Vector3(0, 0, Step * _spawned.Count);
            _spawned.Add(block);
        }
    }
}
