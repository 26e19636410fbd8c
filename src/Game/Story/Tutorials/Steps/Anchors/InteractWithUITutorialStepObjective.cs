using Engine.Content;
using R3;

namespace Talvik.Tutorials;

/// <summary>Points at an anchored button until it is clicked.</summary>
public sealed class InteractWithUITutorialStepObjective : AbstractTutorialStepObjective
{
    /// <summary>Id of the anchor.</summary>
    [Authored(Required = true, Names = NameKind.Anchor)] private string _uiElementName = "";
    [Authored] private bool _darkenBackground;

    /// <summary>The step is over at once if the anchor is hidden.</summary>
    [Authored] private bool _skipIfDisabled;

    public override void Initialize()
    {
        base.Initialize();
        Watch(Ftue.ObserveTutorialUI(_uiElementName), (anchor, group) =>
        {
            if (anchor?.Button is not { } button) return;
            if (_skipIfDisabled && !anchor.Object.ActiveInScene)
            {
                Complete();
                return;
            }
            group.Add(button.Clicked.Subscribe(_ => Complete()));
            group.Add(Observable.NextFrame().Subscribe(_ => Ftue.ShowFingerPointer(button, darkenBackground: _darkenBackground)));
        });
    }
}
