using Engine.Content;
using R3;
using Talvik.Run;
using Talvik.Screens.Realms;
using Talvik.Tutorials;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Screens.Guidance;

/// <summary>Shows the way to a realm until a preview is open, whichever it is.</summary>
public sealed class ForceRealmSelectionStep : AbstractCollegeStep
{
    /// <summary>Left out, the one where the player is going: the last that they have opened or chosen.</summary>
    [Authored] private WorldDefinition? _realm;

    public override void Initialize()
    {
        base.Initialize();
        var realm = _realm ?? Container.Resolve<DungeonService>().CurrentWorld;
        var preview = Container.Resolve<LevelEntryService>().ObserveDungeonPreviewModel();
        var shown = preview.CombineLatest(Frontend.ObserveActiveScreen(), static (model, screen) => (open: model != null, screen));
        Watch(shown, (now, group) =>
        {
            if (now.open) Complete();
            else if (now.screen != FrontEndScreenType.Dungeons) group.Add(PointAtTab(FrontEndScreenType.Dungeons));
            else
            {
                group.Add(Guide.WhenShown<WorldSelectPanelViewModel>(page => realm == null || page.Model?.WorldName == realm.Name)
                    .Subscribe(page => Ftue.ShowFingerPointer(page.Button)));
            }
        });
    }
}
