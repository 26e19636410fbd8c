using Engine.Content;
using Engine.Objects;

namespace Talvik.Screens.Run;

/// <summary>Lets a scene do without the screens that end a run.</summary>
public sealed class OverrideGameOverScreen : Behaviour
{
    [Authored] private bool _gameOverScreenEnabled;
    [Authored(Required = true)] private SceneObject _gameOverScreenRoot = null!;

    protected override void OnStarted() => _gameOverScreenRoot.Active = _gameOverScreenEnabled;
}
