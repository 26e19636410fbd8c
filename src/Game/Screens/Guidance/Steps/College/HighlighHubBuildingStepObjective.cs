using Engine.Content;
using Talvik.Hub;

namespace Talvik.Screens.Guidance;

/// <summary>Points at a building of the courtyard until it is tapped once.</summary>
public sealed class HighlighHubBuildingStepObjective : AbstractCollegeStep
{
    [Authored] private HubBuilding _buildingToHighlight;

    public override void Initialize()
    {
        base.Initialize();
        Keep(PointAtBuilding(_buildingToHighlight, Complete));
    }
}
