using Engine.Content;
using Engine.Injection;
using Engine.Scenes;
using Talvik.Audio;

namespace Talvik.Installers;

/// <summary>Binds what one scene overrides: its footstep sound.</summary>
public sealed class EnvironmentInstaller : IInstaller
{
    /// <summary>Footstep sound for this scene, such as sand or snow.</summary>
    [Authored] private AudioDefinition? _footstepSoundOverride;

    public void Install(Bindings bind)
    {
        if (_footstepSoundOverride != null) bind.Value(_footstepSoundOverride, "footstep");
    }
}
