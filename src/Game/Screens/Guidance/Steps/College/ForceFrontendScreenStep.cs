using Engine.Content;
using Talvik.UI;

namespace Talvik.Screens.Guidance;

/// <summary>Points at the tab of a screen until that screen is open.</summary>
public sealed class ForceFrontendScreenStep : AbstractCollegeStep
{
    [Authored(Required = true)] private FrontEndScreenType _screen;

    public override void Initialize()
    {
        base.Initialize();
        Watch(Frontend.ObserveActiveScreen(), (screen, group) =>
        {
            if (screen == _screen) Complete();
            else group.Add(PointAtTab(_screen));
        });
    }
}
