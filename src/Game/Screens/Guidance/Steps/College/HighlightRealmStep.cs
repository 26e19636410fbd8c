/*
 * Matches the realm's page by its world name and lets one tap both act on the page and complete
 * the step.
 */
using Engine.Content;
using Engine.Ui;
using R3;
using Talvik.Screens.Realms;
using Talvik.Tutorials;
using Talvik.Worlds;

namespace Talvik.Screens.Guidance;

/// <summary>Points at the page of a realm until it is tapped.</summary>
public sealed class HighlightRealmStep : AbstractPointingStep
{
    [Authored(Required = true)] private WorldDefinition _worldToHighlight = null!;

    public override void Initialize()
    {
        base.Initialize();
        // The finger gets a rectangle here, not a button, so the page's own OnClicked is passed
        // along. It runs before Complete; if it is null, Complete runs alone.
        Keep(Guide.WhenShown<WorldSelectPanelViewModel>(page => page.Model?.WorldName == _worldToHighlight.Name)
            .Subscribe(page => Ftue.ShowFingerPointer((UiRect)page.Transform, page.Model?.OnClicked + Complete)));
    }
}
