using Talvik.Settings;

namespace Talvik.Tutorials;

/// <summary>Ends the story: the credits roll until the player closes them.</summary>
public sealed class ShowCreditsTutorialStepObjective : AbstractTutorialStepObjective
{
    public override void Initialize()
    {
        base.Initialize();
        Container.Resolve<SettingsService>().ShowCreditsScreen(Complete, "The End");
    }
}
