using Engine.Content;
using R3;
using Talvik.Worlds;

namespace Talvik.Tutorials;

/// <summary>Points at a button of the realm's preview. The tap closes the preview and sorts the squad, and starts no run.</summary>
public sealed class CheekyClickDungeonButDontStartItTutorialStep : AbstractPointingStep
{
    /// <summary>Id of the anchor.</summary>
    [Authored(Required = true, Names = NameKind.Anchor)] private string _uiElementName = "";

    public override void Initialize()
    {
        base.Initialize();
        var entry = Container.Resolve<LevelEntryService>();
        Keep(Ftue.ObserveShownUI(_uiElementName).WhereNotNull().Subscribe(anchor => Ftue.ShowFingerPointer(anchor.Rect, () =>
        {
            entry.HideDungeonPreview();
            Complete();
        })));
    }
}
