using Engine.Content;
using R3;
using Talvik.UI;

namespace Talvik.Tutorials;

/// <summary>Points at an anchored button until it is clicked, or held until it is full.</summary>
public sealed class InteractWithUITutorialStepObjective : AbstractPointingStep
{
    /// <summary>Id of the anchor.</summary>
    [Authored(Required = true, Names = NameKind.Anchor)] private string _uiElementName = "";
    [Authored] private bool _darkenBackground;

    /// <summary>The step is over as soon as the anchor is hidden.</summary>
    [Authored] private bool _skipIfDisabled;

    public override void Initialize()
    {
        base.Initialize();
        Watch(Ftue.ObserveShownUI(_uiElementName), (anchor, group) =>
        {
            Ftue.CancelFingerPointer();
            if (anchor?.Button is { } button)
            {
                group.Add((button.Object.Get<HoldToSelect>()?.ObserveSelected() ?? button.Clicked).Subscribe(_ => Complete()));
                Ftue.ShowFingerPointer(button, darkenBackground: _darkenBackground);
            }
            else if (_skipIfDisabled) Complete();
        });
    }
}
