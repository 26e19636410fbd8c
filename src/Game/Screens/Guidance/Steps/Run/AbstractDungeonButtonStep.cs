using Engine.Content;
using R3;

namespace Talvik.Screens.Guidance;

/// <summary>Waits for a click on an anchored button of the run's HUD.</summary>
public abstract class AbstractDungeonButtonStep : AbstractDungeonTutorialStepObjective
{
    /// <summary>Id of the anchor.</summary>
    [Authored(Required = true, Names = NameKind.Anchor)] private string _uiElementName = "";

    /// <summary>Shows the finger, which blocks all other clicks.</summary>
    [Authored] private bool _darkenAndBlock;

    /// <summary>The game stands still until the click.</summary>
    [Authored] private bool _pauseGame;

    private protected virtual bool DarkensBackground => false;

    public override void Initialize()
    {
        base.Initialize();
        Watch(Ftue.ObserveTutorialUI(_uiElementName), (anchor, group) =>
        {
            if (anchor?.Button is not { } button) return;
            if (IsJustNow(anchor.PressedAt))
            {
                OnClicked();
                return;
            }
            if (_pauseGame) Freeze();
            group.Add(button.Clicked.Subscribe(_ => OnClicked()));
            if (!_darkenAndBlock) return;
            group.Add(Observable.NextFrame().Subscribe(_ => Ftue.ShowFingerPointer(button, darkenBackground: DarkensBackground)));
        });
    }

    private protected virtual void OnClicked() => Complete();
}
