namespace Talvik.Tutorials;

/// <summary>Shows the farewell after the first lessons until it is closed.</summary>
public sealed class ShowPostFtuePopupStep : AbstractTutorialStepObjective
{
    public override void Initialize()
    {
        base.Initialize();
        Ftue.ShowPostFtuePopup(Complete);
    }
}
