/*
 * Switches tutorials and their automatic play through the config, and completes or resets
 * tutorials, one or all. The buttons for a single tutorial work on whatever the dropdown last
 * chose.
 */
using Engine.Injection;
using Talvik.Config;
using Talvik.Tutorials;

namespace Talvik.DebugTools.Pages;

public sealed class DebugTutorials() : DebugPage("Tutorials")
{
    [Inject] private IConfigService _configService = null!;
    [Inject] private FtueService _ftueService = null!;
    [Inject] private TutorialsDatabase _tutorialsDatabase = null!;

    protected override void AddRows()
    {
        // The expression with "with" copies the config and changes one flag, so the other settings
        // stay as they are.
        AddToggle<TutorialConfig>("Tutorials Enabled", _configService,
            config => config.TutorialsEnabled, (config, on) => config with { TutorialsEnabled = on });
        AddToggle<TutorialConfig>("Auto Play Enabled", _configService,
            config => config.AutoPlayTutorial, (config, on) => config with { AutoPlayTutorial = on });

        var tutorials = _tutorialsDatabase.GetAllContents();
        // Without tutorials only the two toggles appear, as there would be no first entry to start
        // from.
        if (tutorials.Count == 0) return;
        // The dropdown and the buttons capture this same variable, so a button sees the choice at
        // the time of the press.
        var chosen = tutorials[0];
        AddDropdown(null, tutorials, tutorial => Path.GetFileName(tutorial.AssetName), tutorial => chosen = tutorial);
        AddButton("Complete Tutorial", () => _ftueService.DebugCompleteTutorial(chosen));
        AddButton("Complete All Tutorials", _ftueService.DebugCompleteAlltutorials);
        AddButton("Reset Tutorial", () => _ftueService.DebugResetTutorial(chosen));
        AddButton("Reset All Tutorials", _ftueService.DebugResetAllTutorials);
    }
}
