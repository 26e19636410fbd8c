using Talvik.Worlds;

namespace Talvik.Tutorials;

/// <summary>Has fulfilled quests paid, so that none of them comes between the steps of a lesson that leads to the realms.</summary>
public sealed class ClaimRealmQuestsStep : AbstractTutorialStepObjective
{
    public override void Initialize()
    {
        base.Initialize();
        Container.Resolve<WorldSelectionService>().ClaimQuests(Complete);
    }
}
