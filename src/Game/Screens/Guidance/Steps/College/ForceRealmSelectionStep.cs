using Engine.Content;
using R3;
using Talvik.Screens.Realms;
using Talvik.Tutorials;
using Talvik.UI;
using Talvik.Worlds;

namespace Talvik.Screens.Guidance;

/// <summary>Shows the way to a realm until a preview is open, whichever it is.</summary>
public sealed class ForceRealmSelectionStep : AbstractCollegeStep
{
    [Authored(Required = true)] private WorldDefinition _realm = null!;

    public override void Initialize()
    {
        base.Initialize();
        var preview = Container.Resolve<LevelEntryService>().ObserveDungeonPreviewModel();
        var shown = preview.CombineLatest(Frontend.ObserveActiveScreen(), static (model, screen) => (open: model != null, screen));
        Watch(shown, (now, group) =>
        {
            if (now.open) Complete();
            else if (now.screen != FrontEndScreenType.Dungeons) group.Add(PointAtTab(FrontEndScreenType.Dungeons));
            else
            {
                group.Add(Guide.WhenShown<WorldSelectPanelViewModel>(page => page.Model?.WorldName == _realm.Name)
                    .Subscribe(page => Ftue.ShowFingerPointer(page.Button)));
            }
        });
    }
}
