/*
 * Switches the FPS display and sets the target frame rate to 60 or 30. The label shows the rate
 * read back from the host program, not the number requested.
 */
using Engine.Injection;
using Engine.Loop;
using Talvik.Config;
using Talvik.Quality;

namespace Talvik.DebugTools.Pages;

public sealed class DebugQuality() : DebugPage("Quality")
{
    [Inject] private IConfigService _configService = null!;
    [Inject] private QualityService _qualityService = null!;
    [Inject] private HostProgram _program = null!;

    private int _targetFPSLabel;

    public void SetFPS(int fps)
    {
        _qualityService.SetFPS(fps);
        // Must come after the change, or the label would show the old rate.
        UpdateFrameRate();
    }

    public void UpdateFrameRate() => Menu.ConfigureLabel(_targetFPSLabel, $"Target FPS {_program.FrameRate}");

    protected override void AddRows()
    {
        AddToggle<DebugQualityConfig>("Show FPS", _configService, config => config.ShowFPS, (config, on) => config with { ShowFPS = on },
            isOn: true);
        AddButton("Set 60 FPS", () => SetFPS(60));
        AddButton("Set 30 FPS", () => SetFPS(30));
        _targetFPSLabel = AddLabel();
        // Needs the label's id, so it runs after AddLabel.
        UpdateFrameRate();
    }
}
