/*
 * Shows one switch that follows PresentationMode in BuildConfig and writes back a copy of the
 * record with that flag changed.
 */
using Engine.Injection;
using Talvik.Build;
using Talvik.Config;

namespace Talvik.DebugTools.Pages;

public sealed class DebugBuild() : DebugPage("Build")
{
    [Inject] private IConfigService _configService = null!;

    protected override void AddRows() => AddToggle<BuildConfig>("Presentation Mode", _configService,
        config => config.PresentationMode, (config, on) => config with { PresentationMode = on });
}
