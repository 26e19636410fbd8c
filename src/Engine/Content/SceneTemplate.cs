using Engine.Scenes;

namespace Engine.Content;

/// <summary>An authored scene. The children of its root become the roots of the loaded scene.</summary>
public sealed class SceneTemplate : Template
{
    /// <summary>What the scene adds to its container, before those among its behaviours that add something too.</summary>
    [Authored] private IInstaller[] _installers = [];

    public IReadOnlyList<IInstaller> Installers
    {
        get
        {
            Build();
            return _installers;
        }
    }
}
