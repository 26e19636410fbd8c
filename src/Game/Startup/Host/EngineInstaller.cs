/*
 * Binds objects that exist already as values, then the figures and the camera and stage helpers.
 * GameHost runs it before the game's own installer and resolves CameraSteps and StageHand once the
 * container is built.
 */
using Engine.Cameras;
using Engine.Figures;
using Engine.Injection;
using Engine.Loop;
using Engine.Rendering;
using Engine.Scenes;
using Engine.Sound.Mixing;

namespace Talvik.Host;

/// <summary>What the engine offers to the game's services and scenes.</summary>
internal sealed class EngineInstaller(GameContent content, HostOptions options, Stage stage, Mixer mixer, HostProgram program) : IInstaller
{
    public void Install(Bindings bind)
    {
        bind.Value(options.Folders);
        bind.Value(content.Assets);
        bind.Value(content.Sounds);
        bind.Value(mixer);
        bind.Value(program);
        bind.Value(stage);
        // The profile may be null, and then no figures are built.
        bind.AddFigures(content.Figures, options.Figures, options.Folders.Figures);
        bind.Single<CameraSteps>();
        bind.Single<StageHand>();
    }
}
